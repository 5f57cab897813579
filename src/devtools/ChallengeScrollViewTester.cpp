/*
 * Feeds the challenge screens with made-up data from the input fields, without a server.
 * ShowStages writes stages and season timers straight into the shared view models, while
 * SendChallengePlayerInfoReq raises the network manager's own event, so its listeners react as
 * they would to a real answer.
 */
#include "devtools/ChallengeScrollViewTester.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/game/Challenge.hpp"
#include "screens/competition/ChallengeScrollViewModel.hpp"
#include "screens/competition/ChallengeViewModel.hpp"
#include "tables/TableManager.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(ChallengeScrollViewTester)

using namespace PinewickGame;

// Gives the fallback for an empty field and for text that is no number.
static std::int32_t numberIn(const InputField& field, std::int32_t otherwise) {
  return TryParseNumber<std::int32_t>(field.Text()).ValueOr(otherwise);
}

void ChallengeScrollViewTester::OnWake() {
  TheTables().LoadTables();  // the tool may be the first scene, when no game has loaded the tables yet
  Listen(showStages->Clicked, &ChallengeScrollViewTester::ShowStages);
  Listen(answerPlayerInfo->Clicked, &ChallengeScrollViewTester::SendChallengePlayerInfoReq);
}

void ChallengeScrollViewTester::ShowStages() {
  std::vector<Maybe<ChallengeStage>> stages;
  const std::string& written = medalsOfStages->Text();
  // Each character is one stage, so the default makes seven.
  for (const char medals : written.empty() ? "3332100" : written) {
    // Other characters are clamped too: a space gives 32 - 48 = -16 and so 0, while a letter lands
    // far above the digits and gives maxMission.
    const std::int32_t earned = std::clamp(medals - '0', 0, ChallengeStageExtensions::maxMission);
    // Stages are numbered from 1, by the count before this one is added.
    stages.emplace_back(ChallengeStage{std::int32_t(stages.size()) + 1, earned, 0});
  }
  ViewModelContainer& models = TheModels();
  models.SafeResolve<ChallengeScrollViewModel>()->SetData(stages);
  const auto challenge = models.SafeResolve<ChallengeViewModel>();
  challenge->WhenCloseTimerChanged = numberIn(*closedSec, 3600);
  challenge->WhenOpenTimerChanged = numberIn(*openSec, 0);
}

void ChallengeScrollViewTester::SendChallengePlayerInfoReq() {
  constexpr int asSoonAsAServer = 2;
  // The fields are read when the answer is raised, not at the click, so edits made in between
  // still count.
  _answer = AfterFrames(asSoonAsAServer, [this] {
    const auto answer = Ptr<ChallengePlayerInfoRes>::Make();
    answer->Info = ChallengePlayerInfo{.RetryCount = numberIn(*retryCount, 5),
                                       .RetrySec = numberIn(*retrySec, 0),
                                       .Ticket = numberIn(*ticketCount, 5)};
    TheNetwork().WhenReceiveChallengePlayerInfo.Raise(answer);
  });
}
