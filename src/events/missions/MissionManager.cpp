/*
 * Keeps the day's missions as the server last told of them, and sends what the player wants done
 * with them. A list in a reply goes from its message handler to ProcessUpdateMissionInfo, which
 * builds a new MissionRewardInfo, and on to SetCurrentMissionInfo, which stores it, counts the
 * rewards and tells the listeners. Progress messages go a shorter way: they change the stored
 * mission in place and queue a toast, which OnFrame shows when the front end is ready. There is no
 * stored list before the first one arrives, so the methods here check for it.
 */
#include "events/missions/MissionManager.h"

#include "app/profile/StackCountManager.h"
#include "app/startup/LoadingScreenController.h"
#include "app/startup/SceneFlowManager.h"
#include "core/TFUtils.h"
#include "events/missions/MissionData.h"
#include "events/missions/MissionInfo.h"
#include "events/missions/MissionReports.h"
#include "events/missions/MissionRequests.h"
#include "items/RewardEntry.h"
#include "net/Granted.h"
#include "net/RequestBuilder.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/ToastController.h"

DESCRIBE(MissionManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

// ---- The list

void MissionManager::SetCurrentMissionInfo(Ptr<MissionRewardInfo> info)
{
    // Stored before anything else, because CountRewards reads m_current, and a listener that asks
    // for currentMissionInfo has to find the new list.
    m_current = std::move(info);
    CountRewards();
    OnRewardUpdate(m_current);
}

int MissionManager::GetAvailableRewardCount() const
{
    if (!m_current) return 0;
    const auto isClaimable = [](const Ptr<MissionInfo>& mission) { return mission->IsClaimable(); };
    // The bag counts as one more reward: a claimable bag and two claimable missions give 3.
    return int(m_current->IsClaimable()) + int(std::ranges::count_if(m_current->Missions, isClaimable));
}

void MissionManager::CountRewards() const
{
    if (const Ref<StackCountManager>& counts = StackCountManager::Instance())
        counts->Set(StackCountType::Stack_Missions, GetAvailableRewardCount());
}

void MissionManager::ReportMission(const std::string& id, std::string_view action) const
{
    // An ID that the current list doesn't hold is passed over without a report.
    if (const Ptr<MissionInfo> mission = m_current ? m_current->Find(id) : nullptr)
        LKAnalyticsManager::TrackMissionProgress(*mission, action);
}

// ---- Requests

static Ptr<TFServerOp> AlsoIfLost(const Ptr<TFServerOp>& request)
{
    request->AlsoIfLost();
    return request;
}
static void SendBlocking(const Ptr<TFServerOp>& request) { Multiplayer::ExecuteWithBlocking(AlsoIfLost(request)); }

UnsentRequest MissionManager::GetMissions(MessageCallback done)
{
    // The flag is true only while the controller of the first steps exists and they are not
    // completed; without a controller it is false.
    const Ref<NewbieModularFTUEController>& firstSteps = NewbieModularFTUEController::Instance();
    return Multiplayer::GetMissions(firstSteps && !firstSteps->IsModularFTUECompleted(), std::move(done));
}

void MissionManager::GetMissionsNow(MessageCallback done) { SendBlocking(GetMissions(std::move(done))); }
void MissionManager::DumpMission(const std::string& id, MessageCallback done)
{
    // Reported before sending, since the report needs the mission in the current list, and the
    // reply brings a list that may lack it.
    ReportMission(id, "discard");
    SendBlocking(Multiplayer::DumpMission(id, std::move(done)));
}
void MissionManager::RushMission(const std::string& id, MessageCallback done)
{
    SendBlocking(Multiplayer::RushMission(id, std::move(done)));
}
void MissionManager::ClaimMission(const std::string& id, MessageCallback done)
{
    ReportMission(id, "complete");
    SendBlocking(Multiplayer::ClaimMission(id, std::move(done)));
}
void MissionManager::ClaimMissionAll(const std::string& id, MessageCallback done)
{
    SendBlocking(Multiplayer::ClaimMissionAll(id, std::move(done)));
}
void MissionManager::ClaimMissionGrabBag(Callback<bool> done)
{
    // The caller learns only whether it worked; the content of the reply is dropped.
    SendBlocking(Multiplayer::ClaimMissionGrabBag([done = std::move(done)](bool success, const Value&) { done(success); }));
}

// ---- What the server says

static Ptr<MissionRewardInfo> ReadList(const Value& reply)
{
    auto info = New<MissionRewardInfo>();
    info->ID = TFUtils::LoadString(reply, "mission_all_id", "DM_ALL");
    info->RewardID = TFUtils::LoadString(reply, "reward_id", "");
    info->resetTime = uint32_t(TFUtils::LoadLong(reply, "reset_time"));
    info->Progress = TFUtils::LoadInt(reply, "mission_completed_count", -1);
    info->TotalMission = TFUtils::LoadInt(reply, "daily_mission_unlock", -1);
    info->Claimed = TFUtils::LoadBool(reply, "claimed", false);
    info->CanClaim = info->Progress >= info->TotalMission;
    const Ptr<MissionData> all = MissionDataDataManager::Instance().GetData(info->ID);
    if (all && !all->Reward.empty()) info->RewardEntry = New<RewardEntry>(all->Reward[0]);
    return info;
}

void MissionManager::ProcessUpdateMissionInfo(const Value& reply)
{
    if (!reply.IsMap()) return;
    const Ptr<MissionRewardInfo> info = ReadList(reply);
    // A reply without a list keeps the missions known so far and renews only the totals. An empty
    // list, on the other hand, does replace them.
    if (const Value sorted = TFUtils::TryLoadList(reply, "sorted_missions"); !sorted.IsList()) {
        if (m_current) info->Missions = m_current->Missions;
    } else {
        for (const Value& entries : sorted.List()) {
            if (!entries.IsMap()) continue;
            // Each element of the list is a map from ID to entry, so the order of the missions
            // comes from the outer list.
            for (const auto& [id, entry] : entries.Map()) {
                const Ptr<MissionInfo> mission = MissionInfo::GetMissionInfo(std::string(id), entry);
                if (!mission) continue;
                info->Missions.Add(mission);
                // m_current is still the former list here, so "load" is reported when a mission
                // first turns up and not at each refresh. Storing the new list before this loop
                // would silence these reports.
                if (!m_current || !m_current->Find(id)) LKAnalyticsManager::TrackMissionProgress(*mission, "load");
            }
        }
    }
    SetCurrentMissionInfo(info);
    // Data is set in each mission, because GetMissionInfo gives none for an ID without a row.
    const bool hasBase = info->Missions.Any([](const Ptr<MissionInfo>& mission) { return mission->Data->IsBase(); });
    // Missions without a single base one among them call for the closing lesson. This is asked at
    // each such list, and StartLesson declines once the block is complete.
    if (!info->Missions.empty() && !hasBase) StartFTUMissionEndTutorial();
}

void MissionManager::UpdateMissionProgressFromToast(const std::string& id, int progress, int target)
{
    if (const Ptr<MissionInfo> mission = m_current ? m_current->Find(id) : nullptr) {
        mission->Progress = progress;
        mission->Target = target;
        // Once claimable, a mission stays so: a later message with less progress changes the
        // numbers but doesn't take the claim away.
        mission->CanClaim |= progress >= target;
    }
    // The counter is brought up to date, but OnRewardUpdate isn't raised; a screen sees the new
    // numbers when it next reads the list.
    CountRewards();
    ReportMission(id, "progress");
}

bool MissionManager::StartLesson(const std::string& block)
{
    const Ref<TutorialController>& lessons = TutorialController::Instance();
    return lessons && !lessons->IsBlockComplete(block) && lessons->StartTutorialBlock(block);
}

// ---- Toasts wait for the front end

static void ShowToast(const MissionToastInfo& info)
{
    if (!MissionDataDataManager::Instance().GetData(info.MissionID)) return; // it would have no words
    ToastController::ShowProgressToast(
        R26_ProgressToastType::DailyMission, ValueMap{{"missionID", info.MissionID}, {"progress", info.Progress}, {"total", info.Target}});
}

// Of one mission only the last step counts.
void MissionManager::AddMissionToastInfo(const MissionToastInfo& info)
{
    // A newer step replaces the waiting one and moves to the end: after 1 of 3 and then 2 of 3, a
    // single toast tells of 2 of 3.
    toastInfoList.RemoveIf([&](const MissionToastInfo& other) { return other.MissionID == info.MissionID; });
    toastInfoList.Add(info);
}

void MissionManager::CheckAndShowMisionToast()
{
    // The list is emptied before the first toast is shown, so one that is added meanwhile waits
    // for the next round and doesn't disturb the loop.
    for (const MissionToastInfo& info : std::exchange(toastInfoList, {})) ShowToast(info);
}

void MissionManager::OnFrame()
{
    // Checked each frame, because steps can be made during a match or while loading, where the
    // toasts are held back.
    if (!toastInfoList.empty() && SceneFlowManager::InFrontEnd() && !LoadingScreenController::Instance()) CheckAndShowMisionToast();
}

// ---- Messages

static MissionManager& Missions() { return *MissionManager::Instance(); }
static void OnList(MessageCursor data) { Missions().ProcessUpdateMissionInfo(data.Current()); }

static void OnProgress(MessageCursor data)
{
    if (!data.Current().IsMap()) return;
    for (const auto& [id, progress] : data.Current().Map()) {
        const MissionToastInfo info{std::string(id), TFUtils::LoadInt(progress, "progress", 0), TFUtils::LoadInt(progress, "total", 0)};
        // The mission is updated at once, so counts are right even while its toast still waits.
        Missions().UpdateMissionProgressFromToast(info.MissionID, info.Progress, info.Target);
        Missions().AddMissionToastInfo(info);
    }
}

// The developers' tool names missions with their entries, without a list around them.
static void OnListForTest(MessageCursor data)
{
    if (!data.Current().IsMap()) return;
    ValueList missions;
    // Wraps each pair in a map of its own to get the shape that ProcessUpdateMissionInfo reads:
    // {a, b} becomes [{a}, {b}].
    for (const auto& [id, entry] : data.Current().Map()) missions.push_back(ValueMap{{std::string(id), entry}});
    Missions().ProcessUpdateMissionInfo(ValueMap{{"sorted_missions", missions}});
}

// What the player has pressed was of yesterday, or another device was quicker.
static void AskAnew() { MissionManager::GetMissions()->Execute(); }
// A refusal with this text also asks for the list again, so that the player goes on with what the
// server has now.
static constexpr RefusalText kOutOfDate[] = {{0, "!!OLDER_MISSIONS_CHANGED", "!!OLDER_MISSIONS_CHANGED_WORDS", nullptr, &AskAnew}};

// The constant exists for its initializer, which adds the handlers during static initialization
// without a call from elsewhere.
static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    using Type = ICMPMessageType;
    hub.On(Type::GET_MISSIONS, Granted(OnList));
    // These three are answered with a list as well, so they share OnList with GET_MISSIONS and
    // differ in the refusal text.
    for (const Type type : {Type::DUMP_MISSION, Type::RUSH_MISSION, Type::CLAIM_MISSION}) hub.On(type, Granted(OnList, kOutOfDate));
    // Only a refusal matters here; the content of the reply isn't read, and the stored list stays
    // as it is.
    hub.On(Type::CLAIM_MISSION_GRAB_BAG, [](Type type, MessageCursor) { IsRefused(type, kOutOfDate); });
    hub.On(Type::MISSION_PROGRESS, Granted(OnProgress));
    hub.On(Type::DEBUG_MISSION_PROGRESS, Granted(OnListForTest));
});
