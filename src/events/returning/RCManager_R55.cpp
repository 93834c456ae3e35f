#include "events/returning/RCManager_R55.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Numbers.h"
#include "engine/core/Sort.h"
#include "engine/core/Value.h"
#include "engine/system/Preferences.h"
#include "events/returning/RCSegmentData.h"
#include "events/returning/ReturningReports.h"

static constexpr const char *kStartSeen = "rc_last_start_time", *kTaskSeen = "rc_last_task_unlocked_time";

bool RCEntry::isUnlocked() const { return TFUtils::EpochTime() >= unlockTime; }
bool RCEntry::IsClaimable() const { return Form && progress >= Form->requirement && !isClaimed && isUnlocked(); }
int RCEntry::ShownProgress() const { return Form ? std::min(progress, Form->requirement) : progress; }

// ---- Begin and end

RCManager_R55& RCManager_R55::OfPlayer()
{
    RCManager_R55& self = Instance();
    if (std::exchange(PlayerInfoScript::Instance()->rcManager, &self)) return self;
    self.Begin(nullptr, 0, {});
    self.LoadDataFromLocal();
    return self;
}

void RCManager_R55::End() { PlayerInfoScript::Instance()->rcManager = nullptr; }

void RCManager_R55::Begin(Ptr<RCSegmentData> segment, int64_t start, List<Ptr<RCEntry>> tasks)
{
    StableSort(tasks, [](const Ptr<RCEntry>& a, const Ptr<RCEntry>& b) { return a->unlockTime < b->unlockTime; });
    currentRcSegment = std::move(segment);
    startTime = start;
    endTime = start + (currentRcSegment ? currentRcSegment->duration : 0);
    entries = std::move(tasks);
    nextTaskUnlock = FindNextToUnlock();
}

static int64_t LoadSeconds(const Value& record, const char* key) { return TFUtils::LoadLong(record, key) / 1000; }

bool RCManager_R55::Populate(const Value& data)
{
    const std::string id = TFUtils::LoadString(data, "rc_segment_id", "");
    const Ptr<RCSegmentData> segment = id.empty() ? nullptr : RCSegmentDataManager::Instance().GetData(id);
    const int64_t start = LoadSeconds(data, "start_time");
    if (!segment || TFUtils::EpochTime() >= start + segment->duration) return false;
    List<Ptr<RCEntry>> tasks;
    if (const Value progression = TFUtils::TryLoadList(data, "progression"); progression.IsList())
        for (const Value& record : progression.List())
            Guarded("a task for a returning player", [&] {
                auto task = New<RCEntry>();
                task->Form = segment->GetRCData(TFUtils::LoadString(record, "challenge_id", ""));
                if (!task->Form) return; // one that these tables don't know
                task->progress = TFUtils::LoadInt(record, "progress", 0);
                task->unlockTime = LoadSeconds(record, "unlock_time");
                task->isClaimed = TFUtils::LoadInt(record, "is_claimed", 0) != 0;
                tasks.Add(task);
            });
    Begin(segment, start, std::move(tasks));
    return true;
}

bool RCManager_R55::PopulateInRCTutorial()
{
    constexpr int64_t kDay = 24 * 60 * 60;
    const int league = PlayerInfoScript::League().CurrentLeagueLevel();
    const Ptr<RCSegmentData> segment = RCSegmentDataManager::Instance().Find(
        [league](const RCSegmentData& row) { return row.leagueSegmentMin <= league && league <= row.leagueSegmentMax; });
    if (!segment || segment->duration <= 0) return false;
    const int64_t now = TFUtils::EpochTime();
    List<Ptr<RCEntry>> tasks;
    for (int i = 0; i < segment->GetRCDataLength(); ++i) {
        auto task = New<RCEntry>();
        task->Form = segment->GetRCData(i);
        task->unlockTime = now + i * kDay;
        if (task->Form) tasks.Add(task);
    }
    Begin(segment, now, std::move(tasks));
    return true;
}

// ---- Questions

bool RCManager_R55::IsActive() const { return TFUtils::EpochTime() < endTime; }
bool RCManager_R55::HaveClaimableReward() const
{
    return entries.Any([](const Ptr<RCEntry>& task) { return task->IsClaimable(); });
}

Ptr<RCEntry> RCManager_R55::GetLatestTaskUnlockedEntry() const
{
    for (size_t i = entries.size(); i > 0; --i)
        if (entries[i - 1]->isUnlocked()) return entries[i - 1];
    return nullptr;
}
int64_t RCManager_R55::GetLatestTaskUnlockedTime() const
{
    const Ptr<RCEntry> latest = GetLatestTaskUnlockedEntry();
    return latest ? latest->unlockTime : 0;
}

Ptr<RCEntry> RCManager_R55::FindNextToUnlock() const
{
    return entries.Find([](const Ptr<RCEntry>& task) { return !task->isUnlocked(); });
}
Ptr<RCEntry> RCManager_R55::FindTask(const std::string& id) const
{
    return entries.Find([&](const Ptr<RCEntry>& task) { return task->Form->Id == id; });
}

// ---- What the player has seen

bool RCManager_R55::IsNewTaskUnlocked() const
{
    const bool isSeen = lastStartTime == startTime && lastTaskUnlockedTime >= GetLatestTaskUnlockedTime();
    return !isSeen && IsActive();
}

void RCManager_R55::SaveDataToLocal()
{
    const int64_t latest = GetLatestTaskUnlockedTime();
    if (lastStartTime == startTime && lastTaskUnlockedTime == latest) return;
    lastStartTime = startTime;
    lastTaskUnlockedTime = latest;
    Preferences::SetText(kStartSeen, std::to_string(lastStartTime));
    Preferences::SetText(kTaskSeen, std::to_string(lastTaskUnlockedTime));
}

void RCManager_R55::LoadDataFromLocal()
{
    lastStartTime = -1;
    lastTaskUnlockedTime = 0;
    TryParseNumber(Preferences::GetText(kStartSeen, "-1"), lastStartTime);
    if (lastStartTime != -1) TryParseNumber(Preferences::GetText(kTaskSeen, "0"), lastTaskUnlockedTime);
}

// ---- News

void RCManager_R55::DoUpdate()
{
    constexpr int kFramesBetween = 11;
    if (++updateCount < kFramesBetween) return;
    updateCount = 0;
    if (nextTaskUnlock && nextTaskUnlock->isUnlocked()) {
        const Ptr<RCEntry> opened = nextTaskUnlock;
        nextTaskUnlock = FindNextToUnlock();
        onNewTaskUnlocked(opened);
    }
    if (IsActive()) return;
    End();
    onChallengeEnded();
}

void RCManager_R55::UpdateRcProgress(const std::string& taskId, int progress, bool isFromServer)
{
    const Ptr<RCEntry> task = FindTask(taskId);
    if (!task || task->progress >= task->Form->requirement) return;
    task->progress = progress;
    if (task->IsClaimable()) onNewTaskClaimable(task);
    if (progress > 0 && isFromServer) LKAnalyticsManager::TrackMissionProgressR55(*task, "progress");
}

void RCManager_R55::OnClaimedReward(const std::string& taskId)
{
    const Ptr<RCEntry> task = FindTask(taskId);
    if (!task) return;
    task->isClaimed = true;
    onTaskClaimed(task);
    LKAnalyticsManager::TrackMissionProgressR55(*task, "complete");
}

void RCManager_R55::DebugUnlockNextRcTask(const std::string& taskId, int64_t unlockMilliseconds)
{
    if (const Ptr<RCEntry> task = FindTask(taskId)) task->unlockTime = std::max(unlockMilliseconds / 1000, startTime + 1);
}
void RCManager_R55::DebugCompleteTask(const std::string& taskId)
{
    if (const Ptr<RCEntry> task = FindTask(taskId)) UpdateRcProgress(taskId, task->Form->requirement, false);
}
