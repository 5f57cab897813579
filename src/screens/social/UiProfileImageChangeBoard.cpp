/*
 * Builds the board for choosing a picture, the badge that leads to it and the popup for a newly
 * won frame. The slots are made once in OnWake, while OnEnable renews locks, frames and selection
 * at each opening. A click on a slot only changes _currentSelectedIdx; the change button sends
 * that index, and the board closes when the answer comes. The player's highest league decides both
 * which pictures are locked and whether new ones are announced.
 */
#include "screens/social/UiProfileImageChangeBoard.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "pictures/DummyResourceContainer.hpp"
#include "screens/progress/UiPremiumPassPopups.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Leagues.hpp"
#include "tables/lookups/TbProfileEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/ProfileTextureContainer.hpp"
#include "ui/RedDotModel.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(UiProfileSlot, "Popup/ProfileSlot")
COMPONENT(UiProfileSlotParent, "Popup/ProfileSlots")
COMPONENT(UiProfileFrameView, "Popup/ProfileFrame")
COMPONENT(UiProfileImageChangeBoard, "Popup/ProfilePicturePopup")
COMPONENT(UiProfileChangeRedDot, "Popup/ProfileBadge")
COMPONENT(UiProfileFrameGetDirection, "Popup/ProfileFramePopup")

static std::string leagueName(std::int32_t league) {
  const auto row = TheTables().LeagueEx.Find(league);
  return row ? tblStringEx::GetLaegueName(row->LeagueName.OrEmpty()) : "";
}
static void tellOfLeague(const char* key, std::int32_t league) {
  const auto& notice = UiPremiumPassAlarmDescription::Instance();
  if (notice) notice->Initialize(key, leagueName(league));
}
static std::int32_t highestLeague() { return TheUser().leagueModel.GetLeagueMaxGrade(); }

// --- A picture

void UiProfileSlot::OnWake() {
  // SetLocked makes the picture's own button dead while the lock is shown, so a click on a locked
  // picture is answered here with the league that opens it.
  Listen(lockIcon->Clicked, [this] {
    const auto pictures = TheTables().ProfileTextureData();
    if (pictures) tellOfLeague("USERPROFILE_CHANGE_IMAGE_DESC_LOCK", pictures->GetUnlockLeague(_idx));
  });
}

void UiProfileSlot::Initialize(std::int32_t index) {
  // The index must be set before the picture is updated, since that reads _idx.
  _idx = index;
  selectFrame->SetActive(false);
  UpdateProfileImageByIdx();
}

void UiProfileSlot::SetLocked(bool isLocked) {
  lockIcon->SetActive(isLocked);
  button->SetInteractable(!isLocked);
}

void UiProfileSlot::UpdateProfileImageByIdx() {
  if (_idx == 0) {
    const auto& photos = ProfileTextureContainer::Instance();
    if (!photos) return;
    // The picture can arrive after the slot is gone, so the callback holds a Ref and checks it.
    // BasePhotoUrl is used because ProfileUrl tells which picture is chosen, as OnEnable shows.
    photos->GetProfileTexture(
        TheUser().UID(),
        [self = Ref(*this)](const Ptr<Texture>& picture, std::int64_t) {
          if (self) self->image->Texture = picture;
        },
        TheUser().BasePhotoUrl.OrEmpty());
    return;
  }
  const auto pictures = TheTables().ProfileTextureData();
  const auto row = pictures ? FindRow(pictures->TableData(), _idx) : nullptr;
  const auto& builtIn = DummyResourceContainer::Instance();
  // When the row, the container or the sprite is missing, the image keeps what it had.
  const Sprite sprite = row && builtIn ? builtIn->GetExtraProfileImages(row->PictureId.OrEmpty()) : Sprite();
  if (sprite) image->Texture = Ptr<Texture>::Make(Texture{sprite.Name, int(sprite.Size.x), int(sprite.Size.y)});
}

void UiProfileFrameView::Initialize(const golf::TbProfileLayoutItem& frame) {
  const PersonalUserData& me = TheUser();
  golfUserProfile->SetProfile(me.UID(), me.ProfileUrl.OrEmpty());
  golfUserProfile->SetProfileFrame(frame.Index);
  nameText->SetText(GameText(frame.Desc.OrEmpty()));
  constexpr std::int32_t plain = 1;  // frame of a player who hasn't won any
  // An index below 1 counts as the plain frame: with 0 the mark is on frame 1, with 3 it is on
  // frame 3 alone.
  ownMark->SetActive(frame.Index == std::max<std::int32_t>(me.ProfileFrameIdx, plain));
}

// --- All of them

void UiProfileImageChangeBoard::OnWake() {
  makeSlots();
  for (std::size_t i = 0; i < tabs.size(); ++i) {
    // The index is captured by value because the loop variable is gone by the time of a click.
    Listen(tabs[i]->Object().GetOrAdd<Button>().Clicked, [this, i] { OnClickTab(i); });
  }
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  // The index is read at the click, so the latest selection is sent. The board stays open until
  // the answer closes it.
  Listen(changeButton->Clicked, [this] { ClientNetworkManager::RequestChangePhotoReq(_currentSelectedIdx); });
  Listen(TheNetwork().WhenReceiveChangePhotoRes, [this](const auto&) { SetActive(false); });
}

// Makes a button for each picture, league by league. The first league also has the picture of the player's account.
void UiProfileImageChangeBoard::makeSlots() {
  const auto leagues = TheTables().LeagueDatas();
  const auto pictures = TheTables().ProfileTextureData();
  if (!leagues || !pictures) return;
  for (const auto& [league, row] : *leagues) {
    const auto* list = pictures->GetLeagueIconsIdxList(league);
    // A league without a list of pictures gets no section, not even a heading.
    if (list == nullptr) continue;
    UiProfileSlotParent& section = slotParentTemplate.Make(scrollViewParent.Get());
    section.leagueText->SetText(leagueName(league));
    if (const auto& shared = CommonResourceContainer::Instance()) {
      section.leagueIcon->Sprite = shared->GetLeagueGradeIcon(league);
    }
    // The map is empty only until the first section gets its slots, so the account's picture goes
    // to the first league that has a list. If league 1 had none, it would stand under league 2.
    if (_profileSlots.empty()) addSlot(*section.iconParent, 0);
    for (const std::int32_t picture : *list) addSlot(*section.iconParent, picture);
  }
}

void UiProfileImageChangeBoard::addSlot(SceneObject& parent, std::int32_t index) {
  UiProfileSlot& slot = slotTemplate.Make(&parent);
  slot.Initialize(index);
  Listen(slot.button->Clicked, [this, index] { OnClickSlot(index); });
  // The map keeps one slot for each index. A picture must therefore be listed once, as locks and
  // selection reach only the slots in this map.
  _profileSlots.emplace(index, slot);
}

void UiProfileImageChangeBoard::showLocks() {
  const auto pictures = TheTables().ProfileTextureData();
  for (const auto& [picture, slot] : _profileSlots) {
    // Reaching the league is enough: a picture of league 3 is locked at 2 and open at 3. Slots
    // exist only if makeSlots found the table, so without them it isn't used here.
    slot->SetLocked(highestLeague() < pictures->GetUnlockLeague(picture));
  }
}

// Shows the frames, made anew each time: the player may have won one since.
void UiProfileImageChangeBoard::makeFrames() {
  // New frames go under the same parent, so the old ones must leave first or they would pile up
  // with each opening.
  for (const Ref<SceneObject>& before : frameParent->Children()) before->Destroy();
  const auto frames = TheTables().ProfileLayoutItems();
  if (!frames) return;
  for (const auto& [index, frame] : *frames) frameTemplate.Make(frameParent.Get()).Initialize(*frame);
}

void UiProfileImageChangeBoard::OnClickTab(std::size_t index) {
  // A tab and its content share an index. The change button belongs to tab 0, the pictures; frames
  // are only looked at here.
  for (std::size_t i = 0; i < tabs.size(); ++i) tabs[i]->Select(i == index);
  for (std::size_t i = 0; i < tabObjects.size(); ++i) tabObjects[i]->SetActive(i == index);
  changeButton->SetActive(index == 0);
}

void UiProfileImageChangeBoard::OnEnable() {
  showLocks();
  makeFrames();
  OnClickTab(0);
  announceNewPictures();
  RedDotModel::Instance().ProfileChangeBoardActivated();
  // Drops a choice that was left unsent at the last opening and selects the picture in use.
  OnClickSlot(UiGolfUserProfile::GetSelectedProfileIndex(TheUser().ProfileUrl.OrEmpty()));
  // The account's picture is asked for again, since the slot may have been made before
  // ProfileTextureContainer was there.
  if (const auto own = _profileSlots.find(0); own != _profileSlots.end()) own->second->UpdateProfileImageByIdx();
}

void UiProfileImageChangeBoard::OnClickSlot(std::int32_t index) {
  _currentSelectedIdx = index;
  // An index without a slot leaves no picture framed but is still kept as the selection.
  for (const auto& [picture, slot] : _profileSlots) slot->selectFrame->SetActive(picture == index);
}

// Marks the pictures of a league as new, once for each league that the player has reached.
void UiProfileImageChangeBoard::announceNewPictures() {
  constexpr std::string_view key = "RedDotLeagueIndexKey";
  constexpr std::int32_t first = 1;  // its pictures are there from the start
  const std::int32_t highest = highestLeague();
  // The stored value is the highest league dealt with so far. Going from 2 to 4 stores 4 and
  // announces league 4 alone; a new player in league 1 has it stored without a notice.
  if (PlayerPrefEx::GetPersonalInt(key, 0) >= highest) return;
  // Stored even when no notice follows, so that a league without pictures isn't looked at again.
  PlayerPrefEx::SetPersonalInt(key, highest);
  const auto pictures = TheTables().ProfileTextureData();
  if (highest > first && pictures && pictures->HasProfile(highest)) {
    tellOfLeague("USERPROFILE_CHANGE_IMAGE_DESC", highest);
  }
}

// --- What tells of them

void UiProfileChangeRedDot::OnWake() {
  // Hides the badge as soon as the model signals, without waiting for the next CheckActive.
  Listen(RedDotModel::Instance().WhenProfileChangeBoardActive(), [this] { SetActive(false); });
}

void UiProfileChangeRedDot::SetMyProfile(bool isMine) {
  _isMyProfile = isMine;
  CheckActive();
}

// The badge stays off until SetMyProfile(true), and off on the profiles of others.
void UiProfileChangeRedDot::CheckActive() { SetActive(_isMyProfile && RedDotModel::Instance().ShowProfileRedDot()); }

void UiProfileFrameGetDirection::Initialize(const Reward& reward) {
  if (reward.Type != REWARD_TYPE::ProfileFrame) return;
  SetActive(true);
  const PersonalUserData& me = TheUser();
  golfUserProfile->SetProfile(me.UID(), me.ProfileUrl.OrEmpty());
  golfUserProfile->SetNationIcon(me.CountryCode.OrEmpty());
  const auto row = TheTables().ProfileLayoutItems.Find(reward.Index);
  // An unknown frame clears the name, so that none stays from an earlier reward.
  profileName->SetText(row ? GameText(row->Desc.OrEmpty()) : "");
  SoundManager::Play("GAME_RESULT_WIN_01");
  const auto& pictures = CommonResourceContainer::Instance();
  if (!pictures) return;
  profileFrame->Sprite = pictures->GetProfileFrame(me.ProfileFramePrefIdx);
  // The new sprite is fetched now and kept in the callback, so the later swap needs neither the
  // container nor the reward.
  _change = After(1, [this, frame = pictures->GetProfileFrame(reward.Index)] { profileFrame->Sprite = frame; });
}
