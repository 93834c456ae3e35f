// How factions and members stand in the feud.
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"

using FactionRow = FactionFeudLeaderboardEntryData;
using MemberRow = FactionFeudLeaderboardMemberEntryData;

static ValueList RowsOf(const Value* list) { return list && list->IsList() ? list->List() : ValueList(); }

// Factions without a point aren't listed.
static List<Ptr<FactionRow>> ReadFactionRows(const Value& list)
{
    List<Ptr<FactionRow>> rows;
    for (const Value& record : RowsOf(&list))
        Guarded("a faction in a feud's ranking", [&] {
            if (const Ptr<FactionRow> row = FactionRow::Read(record); row->score > 0) rows.Add(row);
        });
    return rows;
}

// Between feuds the last one's ranking is shown.
void FactionFeudManager::ReadRankings(const Value& reply)
{
    const State state = curState();
    const bool isOver = state == Inactive || state == Upcoming;
    if (const Value* factions = reply.Find(isOver ? "previous_feud_lb" : "feud_lb"); factions && factions->IsList())
        curFactionFeudLeaderBoard = ReadFactionRows(*factions);
    if (isOver && AllianceManager::IsInFaction()) // the final rank in place of the last one that was heard of
        if (const Ptr<FactionRow> own = curFactionFeudLeaderBoard.Find(
                [](const Ptr<FactionRow>& row) { return row->name == AllianceManager::Instance()->PlayerAlliance->Name; }))
            curFactionFeudLeaderboardUserEntry = own;
    if (!isOver) {
        if (const Value* own = reply.Find("lb_placement"); own && own->IsMap() && own->size() > 0)
            Guarded("the faction's place in a feud", [&] { curFactionFeudLeaderboardUserEntry = FactionRow::Read(*own); });
        return MergeMemberBoard(reply);
    }
    if (reply.Contains("previous_feud_lb")) prevFeudRewards.reset();
    if (const Value* own = reply.Find("previous_rewards"); own && own->IsList()) {
        prevFeudRewards.emplace();
        for (const Value& reward : own->List()) prevFeudRewards->Add(reward.To<std::string>());
    }
    const ValueList members = RowsOf(reply.Find("previous_user_lb"));
    if (members.empty()) return;
    curFactionFeudMemberLeaderBoard.clear();
    for (const Value& record : members)
        Guarded(
            "a member in a feud's ranking", [&] { curFactionFeudMemberLeaderBoard.Add(MemberRow::Read(record, /*ignoreRank=*/false)); });
}

// First those who have scored, then all others of the faction, then those who have left it. A member who had left and is back keeps
// what he had earned before.
void FactionFeudManager::MergeMemberBoard(const Value& reply)
{
    List<Ptr<MemberRow>>& board = curFactionFeudMemberLeaderBoard;
    const auto add = [&](const Ptr<MemberRow>& row) {
        row->rank = board.Count() + 1;
        board.Add(row);
    };
    const Ptr<AllianceData> faction = AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    if (const Value* scored = reply.Find("user_lb"); scored && faction) {
        board.clear();
        List<std::string> others = faction->MemberIds;
        for (const Value& record : RowsOf(scored))
            Guarded("a member in a feud's ranking", [&] {
                const Ptr<MemberRow> row = MemberRow::Read(record, /*ignoreRank=*/true);
                std::erase(others, row->id);
                if (row->factionID == faction->ID) add(row);
            });
        for (const std::string& id : others)
            if (const Ptr<AllianceUserData> member = AllianceManager::Instance()->GetAllianceUserData(id))
                add(MemberRow::Of(*member, faction->ID, faction->Name));
    }
    for (const Value& record : RowsOf(reply.Find("user_lb_rm")))
        Guarded("a former member in a feud's ranking", [&] {
            const Ptr<MemberRow> row = MemberRow::Read(record, /*ignoreRank=*/true);
            const Ptr<MemberRow> known = board.Find([&](const Ptr<MemberRow>& one) { return one->id == row->id; });
            if (known) known->score += row->score;
            else {
                row->hasLeftFaction = true;
                add(row);
            }
        });
}
