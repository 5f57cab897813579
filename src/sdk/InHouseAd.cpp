/*
 * Shows a video advertisement on a web page inside the game. ShowInHouseAd pauses the audio, asks
 * the server for an advertisement and opens a copy of the screen's template; messages from the
 * page then start the countdown, after which the closing mark grants the reward. Time-outs,
 * failures and the reward all lead to end, which removes the screen, restores the audio and calls
 * the callback. The shared `running` marks that an advertisement is under way and keeps a second
 * one from starting.
 */
#include "sdk/InHouseAd.hpp"

#include <array>

#include "engine/ComponentKind.hpp"
#include "engine/Guard.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/Template.hpp"
#include "engine/Time.hpp"
#include "engine/assets/Deflate.hpp"
#include "engine/host/Application.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Http.hpp"
#include "engine/host/Log.hpp"
#include "engine/shows/Audio.hpp"
#include "engine/text/Json.hpp"
#include "engine/text/JsonReader.hpp"
#include "engine/text/Text.hpp"
#include "foundation/GCompressor.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "sdk/TextManager.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/URLScheme.hpp"

namespace Norvik {

COMPONENT(InHouseAd, "InHouseAd")

struct CrossPromotionGetAdUrlReq {
  std::string Udid;
  std::string Language;
  std::string BundleId;
  std::vector<std::string> InstalledBundleIds;
  FIELDS(Udid, Language, BundleId, InstalledBundleIds)
};

struct CrossPromotionGetAdUrlRes {
  std::string AdOwner;  // the app that the video shows
  std::string AdUrl;    // the page with the video
  std::string LandingUrl;
  FIELDS(AdOwner, AdUrl, LandingUrl)
};

namespace {

constexpr int UsualDuration = 20;
constexpr float StartTimeOut = 15;
constexpr const char* Owner = "com.norvik.";

// The advertisement that is being asked for or shown.
struct Running {
  InHouseAd::OnEnd Callback;
  // Whether the audio was already paused before, so that end doesn't switch it on.
  bool WasSilent = false;
  // Empty until the server has named an advertisement and its screen was made.
  Ref<InHouseAd> Screen;
};
PerRuntime<std::shared_ptr<Running>> running;

Maybe<CrossPromotionGetAdUrlRes> read(const HttpAnswer& answer) {
  if (!answer.IsSuccess()) {
    Log::Info(FormatText("ShowInHouseAd Failed: {0}",
                         answer.End == HttpEnd::Answered ? ToText(answer.Status) : answer.Error));
    return {};
  }
  Maybe<CrossPromotionGetAdUrlRes> ad;
  Guarded("advertisement", [&] {
    // The limit is given for the unpacked text too, as a small packed answer can unpack to a much
    // larger one.
    const Bytes json = Inflate(answer.Body, DeflateFormat::GZip, Host<ProjectSettings>().largestAdAnswer);
    ad = FromJson<CrossPromotionGetAdUrlRes>(AsText(json));
  });
  // Without the page there is nothing to show, and without the landing address a click leads
  // nowhere, so both are required.
  return ad && !ad->AdUrl.empty() && !ad->LandingUrl.empty() ? ad : std::nullopt;
}

// The address of the page that fits the screen: there is one for screens that are narrower than the video, and one for
// all others.
std::string fitting(std::string url) {
  const LinkParameters parameters = ParseQueryString(url);
  const auto landscape = parameters.find("landscape");
  // A missing parameter or "0" means an upright video of 9 to 16.
  const bool isWide = landscape != parameters.end() && landscape->second != "0";
  const Vector2 video = isWide ? Vector2{16, 9} : Vector2{9, 16}, screen = Canvas::ScreenSize();
  const std::string page = "ads_player.html";
  // Compares the two ratios of width to height without dividing. A screen of 1080 by 2400 with an
  // upright video gives 1080 * 16 = 17280 < 2400 * 9 = 21600, so the width is fitted. Equal ratios
  // take the page that fits the height.
  const std::string form =
      screen.x * video.y < screen.y * video.x ? "ads_player_fit_width.html" : "ads_player_fit_height.html";
  for (std::size_t at = url.find(page); at != std::string::npos; at = url.find(page, at + form.size())) {
    url.replace(at, page.size(), form);
  }
  return url;
}

}  // namespace

std::vector<std::string> CheckInHouseAppInstalled::GetInstalledInHouseApp() {
  constexpr std::array apps{"com.norvik.stormlea", "com.norvik.fishing", "com.norvik.bowling", "com.norvik.tennis"};
  std::vector<std::string> installed;
  for (const char* app : apps) {
    if (!Host<CheckInHouseAppInstalled>().IsInstalled(app)) continue;
    Log::Info(FormatText("InHouseAd: {0} is installed.", app));
    installed.emplace_back(app);
  }
  return installed;
}

void InHouseAd::ShowInHouseAd(const std::string& placement, const OnEnd& callback) {
  // Nothing has been changed yet, so the callback is called directly and not through end.
  if (*running || !Host<WebViews>().IsAvailable()) return callback(InHouseAdStatus::NoAd);
  AudioDevice& audio = Host<AudioDevice>();
  // The state of the audio has to be read before the next line pauses it.
  running = std::make_shared<Running>(Running{callback, audio.IsPaused()});
  audio.SetPaused(true);

  const DeviceFacts& device = Host<DeviceFacts>();
  const CrossPromotionGetAdUrlReq question{device.UniqueId, TextManager::GetLanguageSetting(), device.PackageId,
                                           CheckInHouseAppInstalled::GetInstalledInHouseApp()};
  HttpRequest request{HttpMethod::Post, Host<ProjectSettings>().adGate};
  request.Body = G::Util::GCompressor::Compress("CrossPromotionGetAdUrl" + ToJson(question));
  request.MaxSize = Host<ProjectSettings>().largestAdAnswer;
  request.TimeOut = TimeSpan::FromSeconds(5);
  Host<Http>().Send(std::move(request), [placement](const HttpAnswer& answer) {
    const Maybe<CrossPromotionGetAdUrlRes> ad = read(answer);
    // The advertisement may have been ended while the request was under way; then no screen is
    // made.
    if (!*running) return;
    if (!ad) return end(InHouseAdStatus::NoAd);
    // The copy is stored as Screen before it opens, since a page that fails calls end, which finds
    // the screen to destroy there.
    InHouseAd& screen = *Copy(*Templates::Find("InHouseAd")).Get<InHouseAd>();
    (*running)->Screen = screen;
    screen.open(placement, *ad);
  });
}

void InHouseAd::CloseInHouseAd() {
  if (*running && (*running)->Screen) (*running)->Screen->Object().Destroy();
}

void InHouseAd::end(InHouseAdStatus status) {
  CloseInHouseAd();
  // Taken out only after the screen was closed, which needs it, but before the callback, which may
  // ask for the next advertisement. A second call of end finds nothing and returns.
  const std::shared_ptr<Running> ended = std::exchange(*running, nullptr);
  if (!ended) return;
  Host<AudioDevice>().SetPaused(ended->WasSilent);
  ended->Callback(status);
}

void InHouseAd::open(const std::string& placement, const CrossPromotionGetAdUrlRes& ad) {
  canvas->SortingOrder = 9999;
  background->Color = {0, 0, 0, 1};
  circularProgress->SetActive(false);
  _landingUrl = ad.LandingUrl;
  _isOwn = ad.AdOwner.starts_with(Owner);
  const auto fail = [](const std::string& why) {
    Log::Info("Load failed. " + why);
    end(InHouseAdStatus::NoAd);
  };
  _page = Host<WebViews>().Open(background->Object(), {.Failed = fail,
                                                       .Message = [this](const auto& message) { onMessage(message); },
                                                       .Clicked = [this](Vector2 point) { onClick(point); }});
  // The number is added with "&", so AdUrl has to contain a query already.
  const std::string url = fitting(FormatText("{0}&rnd={1}", ad.AdUrl, ThreadSafeRandom::Next(1000, 9999, false)));
  _page->Load(url);
  _progress.Start(*this, endWithoutVideo());
  if (_isOwn) InHouseAdTracker::Play(placement, url, ad.AdOwner);
}

void InHouseAd::onMessage(const std::string& message) {
  if (message.starts_with("error:")) return end(InHouseAdStatus::NoAd);
  if (message == "onPlayerReady") {
    // The length arrives later, when the screen may be gone, hence the check of the reference. An
    // answer that isn't a whole number counts as 20 seconds.
    _page->Run("window.___player.getDuration();", [self = Ref(*this)](const std::string& seconds) {
      if (self) self->_duration = TryParseNumber<std::int32_t>(seconds).ValueOr(UsualDuration);
    });
  }
  // The page can report this state more than once; only the first report starts the countdown.
  if (message != "state:1" || std::exchange(_isPlaying, true)) return;
  _page->Show();
  // Takes the slot from endWithoutVideo, so the limit of 15 seconds covers only the time until the
  // video plays.
  _progress.Start(*this, countDown());
}

Routine InHouseAd::endWithoutVideo() {
  co_await RealSeconds(StartTimeOut);
  end(InHouseAdStatus::NoAd);
}

Routine InHouseAd::countDown() {
  circularProgress->SetActive(true);
  const double start = Time::SinceStart();
  // Fixed for the whole countdown: a length that arrives later no longer changes it.
  const int duration = _duration > 0 ? _duration : UsualDuration;
  for (int left = duration; left > 0;) {
    // Read from the clock, so late wake-ups don't add up. With 20 seconds, after 5.3 seconds 15
    // are left and the circle is filled to 0.25.
    left = duration - int(Time::SinceStart() - start);
    secondsLeft->SetText(std::to_string(left));
    circularProgress->SetFill(1 - float(left) / float(duration));
    co_await RealSeconds(1);
  }
  secondsLeft->SetText("X");
  _canBeClosed = true;
}

void InHouseAd::onClick(Vector2 point) {
  const Vector2 size = canvas->Size();
  // The point comes as fractions from the top left corner; here it becomes a place measured from
  // the centre, with y upwards. On a canvas of 1920 by 1080, (0.95, 0.1) becomes (864, 432), close
  // to the mark at (860, 440).
  const Vector2 place{size.x * (point.x - 0.5f), size.y * (0.5f - point.y)};
  const Vector2 mark = size * 0.5f - Vector2{100, 100};
  const Vector2 distance = place - mark;
  // A square of 160 units around the mark. During the countdown a click on it does nothing, and
  // doesn't open the landing page either.
  if (distance.x >= -80 && distance.x < 80 && distance.y >= -80 && distance.y < 80) {
    if (_canBeClosed) end(InHouseAdStatus::RewardGranted);
    return;
  }
  // Clicks in the top left corner, within 15 percent of the width and of the height, are ignored.
  if (place.x <= -0.35f * size.x && place.y >= 0.35f * size.y) return;
  if (_isOwn) InHouseAdTracker::Click();
  // The advertisement stays open behind the landing page, and its countdown isn't ended by the
  // click.
  Host<Application>().OpenUrl(_landingUrl);
}

}  // namespace Norvik
