// LKResourceData: how superstars join the roster and change in it.
#include "app/profile/LKResourceData.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "app/profile/PlayerRequests.h"
#include "core/TFUtils.h"
#include "engine/core/Log.h"
#include "events/missions/GameAchievementData.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/boss/ScoutMissionManager.h"
#include "items/CurrencyManager.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/SuperstarReports.h"

// ---- Recruiting

void LKResourceData::RecruitWrestler(const std::string& posterId, Callback<bool, const Value&> callback)
{
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(posterId);
    const Ptr<WrestlerData> recruit = poster ? poster->WrestlerToRecruit() : nullptr;
    const bool isEnoughForShards =
        recruit && recruit->SSGroup() && recruit->SSGroup()->ShardTargetRarity() >= poster->GetPosterIntRarityAndTier();
    RecruitWrestlerR49(posterId, std::move(callback), isEnoughForShards && RosterSuperstarHubController::IsOpen());
}

// Without an answer nobody knows whether the poster is spent: the server tells what the player has now.
static void ForgetRecruit(const Callback<bool, const Value&>& callback, bool wasSent)
{
    if (wasSent) {
        Multiplayer::GetWrestlers()->Execute();
        CurrencyManager::GetAllPosters();
    }
    callback(false, {});
}

void LKResourceData::RecruitWrestlerR49(const std::string& posterId, Callback<bool, const Value&> callback, bool recruitByShard)
{
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(posterId);
    const Ptr<WrestlerData> recruit = poster ? poster->WrestlerToRecruit() : nullptr;
    const Ptr<TFServerOp> request = recruitByShard && recruit ? Multiplayer::ShardRecruitingSS(std::string(recruit->GroupID()), callback)
                                                              : Multiplayer::RecruitWrestler(posterId, callback);
    request->IfLost([callback](bool wasSent) { ForgetRecruit(callback, wasSent); });
    Multiplayer::ExecuteWithBlocking(request);
}

// ---- What the server says

void LKResourceData::ProcessRecruitWrestler(const Value& record, Transaction why)
{
    const List<std::string> inactive = GetInactiveMomentPosterIDs();
    const auto superstar = New<WrestlerItem>(record, true);
    if (!superstar->Form) return LogWarning("The server gives a superstar that no table knows: " + TFUtils::LoadString(record, "ID", ""));
    Wrestlers.Add(superstar);
    const std::string group(superstar->Form->GroupID()), rowId(superstar->Form->ID);
    LKAnalyticsManager::TrackWrestlerRecruitGameTransaction(*superstar->Form, why);
    LKAnalyticsManager::SetProperty("roster_count", Wrestlers.Count());
    LKAnalyticsManager::TrackSuperstarProgression(group, {}, 0, 0, {}, LKAnalyticsManager::SuperStarProgressionType::AWAKEN);
    GameAchievementDataDataManager::Instance().CheckRosterSize_FactionMS(Wrestlers.Count());
    PlayerInfoScript::State().NewSSRewardReactivationID = rowId;

    LKPlayerData& player = PlayerInfoScript::Player();
    player.SetSSBadgeStackInfo(LKPlayerData::SS_TRAINER_BADGE_HEADER, group, superstar->Form->GetTrainerSlotCountForWrestler());
    player.SetSSBadgeStackInfo(LKPlayerData::SS_MOVE_BADGE_HEADER, group, superstar->GetUnlockedAbilityCount());
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) {
        badges->DispatchRosterBadgeChanged(0);
        badges->ClearSSBadgeData(group, true);
    }
    UpdateMomentPosterWrestler();
    AnnounceReadyMomentPosters(inactive);
}

bool LKResourceData::ProcessUpdateWrestler(const Value& record)
{
    const Ptr<WrestlerItem> superstar = GetWrestler(TFUtils::LoadString(record, "ID", ""));
    return superstar && ProcessUpdateWrestler(record, superstar);
}
bool LKResourceData::ProcessUpdateWrestler(const Value& record, const Ptr<WrestlerItem>& wrestler)
{
    if (!wrestler) return false;
    const bool hasNewTalent = wrestler->UpdateWrestler(record);
    onWrestlerUpdated(wrestler);
    return hasNewTalent;
}

void LKResourceData::ProcessRemoveWrestler(const Value& record, Transaction why)
{
    const Ptr<WrestlerItem> superstar = GetWrestlerFromFormId(TFUtils::LoadString(record, "ID", ""));
    if (!superstar) return;
    Wrestlers.Remove(superstar);
    UpdateMomentPosterWrestler();
    LKAnalyticsManager::TrackGameTransaction(
        superstar->Form->ID, superstar->Form->Name(), -1, 0, why, LKAnalyticsManager::GenderOf(superstar->Form));
    LKAnalyticsManager::SetProperty("roster_count", Wrestlers.Count());
}

void LKResourceData::RollbackWrestlerOnEndMatchError(const Value& records)
{
    for (const Value& record : records.List())
        if (Ptr<WrestlerItem> superstar = GetWrestlerFromFormId(TFUtils::LoadString(record, "ID", "")))
            superstar->RollbackWrestlerOnEndMatchError(record);
}

Ptr<WrestlerItem> LKResourceData::SwapWrestler(const Ptr<WrestlerItem>& wrestler)
{
    const Ptr<SSGroupData> group = wrestler->Form->SSGroup();
    const int at =
        Wrestlers.FindIndex([&](const Ptr<WrestlerItem>& owned) { return group && owned->Form && owned->Form->SSGroup() == group; });
    const Ptr<WrestlerItem> old = at < 0 ? nullptr : Wrestlers[size_t(at)];
    if (old) {
        wrestler->InFactionBossLineup = std::exchange(old->InFactionBossLineup, false);
        wrestler->InFactionBossLobby = std::exchange(old->InFactionBossLobby, false);
        Wrestlers.RemoveAt(size_t(at));
    }
    Wrestlers.Add(wrestler);
    return old;
}

void LKResourceData::ReplaceWrestler(const Ptr<WrestlerItem>& wrestler)
{
    if (!wrestler || !wrestler->Form) return;
    const List<std::string> inactive = GetInactiveMomentPosterIDs();
    SwapWrestler(wrestler);
    if (const Ref<FBLineupManager_R53>& lineup = FBLineupManager_R53::Instance()) lineup->UpdateSSInLineup(wrestler);
    if (const Ref<ScoutMissionManager>& missions = ScoutMissionManager::Instance()) missions->UpdateAssignedSS(wrestler);
    // Into the first place of the line-up, and wherever its old form stands.
    SetCurrentWrestler(wrestler);
    OverwritePlayerWrestlers(wrestler);
    onWrestlerUpdated(wrestler);
    SelectFirstIfNone();
    UpdateMomentPosterWrestler();
    AnnounceReadyMomentPosters(inactive);
}

void LKResourceData::AddWrestlerLocal(const Ptr<WrestlerItem>& wrestler, Transaction why)
{
    if (!wrestler->UniqueId) wrestler->AssignUniqueId();
    const List<std::string> inactive = GetInactiveMomentPosterIDs();
    Wrestlers.Add(wrestler);
    UpdateMomentPosterWrestler();
    LKAnalyticsManager::TrackWrestlerRecruitGameTransaction(*wrestler->Form, why);
    LKAnalyticsManager::SetProperty("roster_count", Wrestlers.Count());
    AnnounceReadyMomentPosters(inactive);
}
