#include "events/contests/PresentedContests.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/system/Preferences.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBELeaderboardData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEMilestoneData.h"
#include "events/contests/RBEUser.h"
#include "ui/popups/ToastController.h"

static constexpr std::string_view kKey = "RBEPresented";

static const List<Ptr<RBEUser>>& Current() { return RBEManager::Instance()->lastRBEUserData; }

static Ptr<RBEUser> FindIn(const List<Ptr<RBEUser>>& records, std::string_view eventID)
{
    return records.Find([&](const Ptr<RBEUser>& record) { return record->EventID == eventID; });
}

static Value WriteCounts(const Map<std::string, int>& counts)
{
    ValueMap map;
    for (const auto& [id, count] : counts) map.Set(id, count);
    return map;
}

// In the form in which the server tells it.
static Value Write(const RBEUser& record)
{
    return ValueMap{{"eventID", record.EventID}, {"name", record.UserName}, {"event_active", record.IsEventActive},
        {"event_points", WriteCounts(record.EventProgression)}, {"bonus_points", WriteCounts(record.BonusProgression)},
        {"bonus_completions", WriteCounts(record.CompletedBonusList)},
        {"claimable_milestones", ValueList(record.ClaimableMilestonesList.begin(), record.ClaimableMilestonesList.end())},
        {"milestone", record.MilestoneReward->ID}, {"leader_board", record.LeaderboardReward->ID}, {"score", record.Score},
        {"rank", record.Rank}};
}

static void Store(const List<Ptr<RBEUser>>& records)
{
    ValueList list;
    for (const Ptr<RBEUser>& record : records)
        if (record->MilestoneReward && record->LeaderboardReward) list.push_back(Write(*record));
    Preferences::SetText(kKey, Json::Write(list));
    Preferences::Save();
}

static List<Ptr<RBEUser>> Read()
{
    List<Ptr<RBEUser>> records;
    Value list;
    try {
        list = Json::Parse(Preferences::GetText(kKey));
    } catch (const std::exception&) { // counts as nothing, and is written anew
    }
    if (list.IsList())
        for (const Value& record : list.List())
            if (record.IsMap()) records.Add(New<RBEUser>(record));
    return records;
}

void PresentedContests::WriteToPlayerPref(const List<Ptr<RBEUser>>& records)
{
    Store(records);
    m_records = Read();
}

void PresentedContests::SaveRBEProgressionToPlayerPref(const std::string& eventID)
{
    List<Ptr<RBEUser>> chosen;
    for (const Ptr<RBEUser>& record : Current()) {
        const Ptr<RBEUser> kept = eventID.empty() || eventID == record->EventID ? nullptr : FindIn(m_records, record->EventID);
        chosen.Add(kept ? kept : record);
    }
    WriteToPlayerPref(chosen);
}

void PresentedContests::FillEmptyProgressionsToPlayerPref()
{
    List<Ptr<RBEUser>> chosen;
    for (const Ptr<RBEUser>& record : Current()) {
        const Ptr<RBEUser> kept = FindIn(m_records, record->EventID);
        chosen.Add(kept ? kept : record);
    }
    WriteToPlayerPref(chosen);
}

void PresentedContests::LoadRBEProgressionFromPlayerPref()
{
    if (!Preferences::Has(kKey)) return SaveRBEProgressionToPlayerPref("");
    m_records = Read();
    const bool isOfAnother = !m_records.empty() && m_records[0]->UserName != PlayerInfoScript::Player().Name;
    if (isOfAnother) SaveRBEProgressionToPlayerPref("");
}

void PresentedContests::DeleteRBEProgressionFromPlayerPref() { Preferences::Delete(kKey); }

Ptr<RBEUser> PresentedContests::GetPresentedRBEUser(std::string_view eventID)
{
    if (m_records.empty()) LoadRBEProgressionFromPlayerPref();
    return FindIn(m_records, eventID);
}
int64_t PresentedContests::GetProgressScore(std::string_view eventID) const
{
    const Ptr<RBEUser> record = FindIn(m_records, eventID);
    return record ? record->Score : 0;
}

// Several may have ended; one toast is enough. The server may go on calling them active: what is kept knows better.
void PresentedContests::EventEndToast()
{
    List<Ptr<RBEUser>> ended;
    for (const Ptr<RBEUser>& record : m_records) {
        const Ptr<RBEEventData> event = RBEManager::Instance()->GetRBEEventData(record->EventID);
        if (event && !event->IsActive && record->IsEventActive) ended.Add(record);
    }
    if (ended.empty()) return;
    const Ptr<RBEEventData> first = ended[0]->Event();
    ToastController::ShowActionableToast(
        ZQXLocalization::Fill("!!RBE_EVENT_END", first->EventName()), "larkspur://dat.Action.rbe/" + ended[0]->EventID);
    for (const Ptr<RBEUser>& record : ended) {
        record->IsEventActive = false;
        if (const Ptr<RBEUser> current = RBEManager::Instance()->GetRBEUser(record->EventID)) current->IsEventActive = false;
    }
    WriteToPlayerPref(List<Ptr<RBEUser>>(m_records));
    RBEManager::Instance()->TrackRBEMilestone();
}
