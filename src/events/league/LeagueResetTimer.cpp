#include "events/league/LeagueResetTimer.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/TemplateParts.h"

void LeagueResetTimer::Restart()
{
    isApiCalling = false;
    m_nextLook = 0;
}

void LeagueResetTimer::OnFrame(int64_t end, Asked asked, const Ref<Text>& label)
{
    const int64_t now = TFUtils::EpochTimeUint(), left = end - now;
    if (isApiCalling || now < m_nextLook) return;
    constexpr int64_t kHour = 3600, kDay = 24 * kHour;
    m_nextLook = now + 1 + (left > kDay ? left % kHour : left > kHour ? left % 60 : 0); // when the text changes
    if (left >= 0) asked.times = 0;
    else AskForNext(asked);
    Write(label, PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(left, 0)));
}

void LeagueResetTimer::AskForNext(Asked asked)
{
    const PlayerLeagueConfig& config = PlayerLeagueConfigDataManager::Instance();
    const int now = TFUtils::EpochTime();
    if (asked.times >= config.MaxRetryAPICall) {
        isApiCalling = true;
        SimplePopupController::Instance()->ShowMessage(
            ZQXLocalization::Get("!!R39_LEAGUE_DATA_UPDATED_TITLE"), ZQXLocalization::Get("!!R39_LEAGUE_DATA_UPDATED_BODY"),
            [] { SpindleStartUpScene::Instance()->ReloadGame(); }, ZQXLocalization::Get("!!RELOAD_GAME"),
            SimplePopupController::PopupPriority::ServerError);
        return;
    }
    if (now - asked.last <= config.DelayAPICallSeconds) return;
    asked.last = now;
    ++asked.times;
    isApiCalling = true;
    PlayerInfoScript::League().GetLeagueData(/*isForce=*/false);
}
