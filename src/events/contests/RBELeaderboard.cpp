#include "events/contests/RBELeaderboard.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "engine/core/Sort.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"

static Ptr<RBEEntry> ReadEntry(const Value& record)
{
    const auto entry = New<RBEEntry>();
    entry->UserName = TFUtils::LoadString(record, "name", "");
    entry->UserID = TFUtils::LoadString(record, "user_id", "");
    entry->Score = TFUtils::LoadLong(record, "score", 0);
    entry->AllianceID = TFUtils::LoadString(record, "alliance_id", "");
    entry->AllianceName = TFUtils::LoadString(record, "alliance_name", "");
    if (entry->AllianceName == "!!R47_NO_FACTION") entry->AllianceName = ZQXLocalization::Get(entry->AllianceName);
    entry->AllianceSymbol = TFUtils::LoadString(record, "alliance_symbol", "");
    entry->AllianceMembers = TFUtils::LoadInt(record, "members", 0);
    entry->AllianceLevel = ToInt(TFUtils::LoadFloat(record, "level", 0));
    entry->AllianceMaxCount = TFUtils::LoadInt(record, "max_count", 0);
    return entry;
}

void RBELeaderboard::Rank(const Ptr<RBEEntry>& entry)
{
    entry->Rank = LeaderboardEntries.Count() + 1;
    LeaderboardEntries.Add(entry);
}

RBELeaderboard RBELeaderboard::OfAll(const Value& leaderboard)
{
    RBELeaderboard ranks;
    if (!leaderboard.IsMap()) return ranks;
    ranks.EventID = TFUtils::LoadString(leaderboard, "eventID", "");
    if (const Value* rows = leaderboard.Find("lb"); rows && rows->IsList())
        for (const Value& row : rows->List())
            if (row.IsMap()) ranks.Rank(ReadEntry(row));
    return ranks;
}

// Members without points stand behind the others; who has played for the faction and left it stands last.
RBELeaderboard RBELeaderboard::OfFaction(const Value& members)
{
    RBELeaderboard ranks;
    ranks.isFaction = true;
    const Ptr<AllianceData> faction = AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    List<std::string> silent = faction ? faction->MemberIds : List<std::string>();
    List<Ptr<RBEEntry>> gone;
    for (const Value& row : members.IsList() ? members.List() : ValueList()) {
        if (!row.IsMap()) continue;
        const Ptr<RBEEntry> entry = ReadEntry(row);
        silent.Remove(entry->UserID);
        if (const Ptr<AllianceUserData> member = AllianceManager::Instance()->GetAllianceUserData(entry->UserID))
            entry->ContextualCoolDown = member->RbeNudgeCountdown;
        entry->hasLeftFaction = !faction || entry->AllianceID != faction->ID;
        if (entry->hasLeftFaction) gone.Add(entry);
        else ranks.Rank(entry);
    }
    for (const std::string& id : silent) {
        const Ptr<AllianceUserData> member = AllianceManager::Instance()->GetAllianceUserData(id);
        if (!member) continue;
        const auto entry = New<RBEEntry>();
        entry->UserName = member->Name;
        entry->UserID = id;
        entry->AllianceID = faction->ID;
        entry->AllianceName = faction->Name;
        entry->ContextualCoolDown = member->RbeNudgeCountdown;
        ranks.Rank(entry);
    }
    for (const Ptr<RBEEntry>& entry : gone) ranks.Rank(entry);
    return ranks;
}

Ptr<RBEEntry> RBELeaderboard::Find(std::string_view userName) const
{
    return LeaderboardEntries.Find([&](const Ptr<RBEEntry>& entry) { return entry->UserName == userName; });
}

void RBELeaderboard::FillForDebug()
{
    constexpr std::string_view glyphs = "abcdefghijklmnopqrstuvwxyz0123456789";
    constexpr int kPlaces = 20, min = 3, max = 10, kScores = 100;
    while (LeaderboardEntries.Count() < kPlaces) {
        const auto entry = New<RBEEntry>();
        for (int length = min + Random::Below(max - min); length > 0; --length)
            entry->UserName += glyphs[size_t(Random::Below(int(glyphs.size())))];
        LeaderboardEntries.Add(entry);
    }
    for (int i = 0; i < kPlaces; ++i) LeaderboardEntries[size_t(i)]->Score = Random::Below(kScores);
    StableSort(LeaderboardEntries, [](const Ptr<RBEEntry>& a, const Ptr<RBEEntry>& b) { return a->Score > b->Score; });
    for (int i = 0; i < LeaderboardEntries.Count(); ++i) LeaderboardEntries[size_t(i)]->Rank = i + 1;
}
