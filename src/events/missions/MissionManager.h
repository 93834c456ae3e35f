#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "net/TFServerOp.h"

class MissionInfo;
class MissionRewardInfo;

// A step of a mission that was made where no toast can tell of it.
struct MissionToastInfo {
    std::string MissionID;
    int Progress = 0, Target = 0;
};

// The older missions: a list for the day. Each of them pays, and so does having done enough of them.
//
//     MissionManager::Instance()->OnRewardUpdate += Bind(this, &MissionMainController::OnRewardUpdate);
//     MissionManager::Instance()->GetMissionsNow();
class MissionManager : public Singleton<MissionManager> {
    COMPONENT(MissionManager, Singleton<MissionManager>)
public:
    static constexpr const char* DAILY_MISSION_RESET_TIME_KEY = "DailyMissionResetTime";

    const Ptr<MissionRewardInfo>& currentMissionInfo() const { return m_current; } // none before the first answer
    void SetCurrentMissionInfo(Ptr<MissionRewardInfo> info);
    int GetAvailableRewardCount() const;

    // ---- Requests. Those that change something keep the player waiting. The callback comes in any case.
    static UnsentRequest GetMissions(MessageCallback done = nullptr);
    void GetMissionsNow(MessageCallback done = nullptr);
    void DumpMission(const std::string& id, MessageCallback done = nullptr);
    void RushMission(const std::string& id, MessageCallback done = nullptr);
    void ClaimMission(const std::string& id, MessageCallback done = nullptr);
    void ClaimMissionAll(const std::string& id, MessageCallback done = nullptr);
    void ClaimMissionGrabBag(Callback<bool> done); // the bag for all missions of the day

    // ---- What the server says
    void ProcessUpdateMissionInfo(const Value& reply);
    void UpdateMissionProgressFromToast(const std::string& id, int progress, int target);
    void AddMissionToastInfo(const MissionToastInfo& info);
    void CheckAndShowMisionToast(); // those that had to wait

    bool StartFTUMissionTutorial() { return StartLesson("MissionStart"); } // whether it has begun
    bool StartFTUMissionEndTutorial() { return StartLesson("FTUEMissionEnd"); }

    void OnFrame() override;

    Event<const Ptr<MissionRewardInfo>&> OnRewardUpdate;

private:
    static bool StartLesson(const std::string& block);
    void CountRewards() const;
    void ReportMission(const std::string& id, std::string_view action) const;

    Ptr<MissionRewardInfo> m_current;
    List<MissionToastInfo> toastInfoList;
};
