#include "game/services/phone/achievements.h"

#include "engine/device/game_services.h"
#include "engine/time/main_thread.h"
#include "game/profile/save/storage.h"
#include "game/services/phone/play_cloud_data_manager.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/start/consent.h"

namespace quill::PlayCloudDataManager {

namespace {

void Call(const std::function<void()>& step) {
  if (step) step();
}

Routine SignInAndReport(std::string id, ReportSteps steps) {
  if (!IsAuthenticated()) {
    if (!Status_Scene::GPGS.IsAllowed()) co_return;
    const Completion<> signIn = Init();
    if (!co_await signIn) co_return;
  }
  if (Storage::HasKey(id)) co_return;
  Call(steps.started);
  GameServices::ReportAchievement(id, 100, [id, steps](bool success) {
    MainThread::Run([id, steps, success] {
      if (success) Storage::SetBool(id, true);
      Call(success ? steps.succeeded : steps.failed);
    });
  });
}

}  // namespace

void CompleteAchievement(const std::string& id, const ReportSteps& steps) {
  static_cast<void>(SignInAndReport(id, steps));
}

void CompleteTutorial_Achievement() {
  CompleteAchievement("achievement_tutorial", {.started = AnalyticsEventsManager::Achievement1Start,
                                               .succeeded = AnalyticsEventsManager::Achievement1Success,
                                               .failed = AnalyticsEventsManager::Achievement1Fail});
}

}  // namespace quill::PlayCloudDataManager
