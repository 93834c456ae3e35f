// AllianceManager: what each rank once had the right to do.
#include "factions/members/AllianceColorData.h"
#include "factions/members/AllianceManager.h"

// Ranks are kept as strings. SetRankPrivileges without arguments passes this table on.
static const Map<std::string, std::string> kRanks = {{"send_invite", "4"}, {"manage_invite_rules", "4"}, {"promote_demote", "3"},
    {"kick", "4"}, {"transfer_leadership", "5"}, {"stock_store", "4"}, {"identify_desired_store_items", "1"}, {"manage_bans", "4"},
    {"change_recruitment_status", "5"}, {"change_name", "5"}, {"disband", "5"}, {"change_description", "4"}, {"change_headline", "4"},
    {"change_symbol", "5"}, {"change_language", "5"}, {"receive_gifts", "1"}};

void AllianceManager::SetRankPrivileges() { SetRankPrivileges(kRanks); }

List<std::string> AllianceManager::GetPiviledgeActions() const
{
    List<std::string> actions;
    for (const auto& [action, rank] : rankPrivileges) actions.Add(action);
    return actions;
}

// Only the presence of the action counts, not the rank stored with it: a listed action gives 1,
// even "kick" with its "4", and an unlisted one gives -1.
int AllianceManager::GetMinimumRankForAction(const std::string& action) const { return rankPrivileges.Contains(action) ? 1 : -1; }

std::string AllianceManager::SerializeStringArray(const List<std::string>& items)
{
    // Items go in without quotes: "a" and "b" give [a,b], and an empty list gives [].
    std::string text;
    for (const std::string& item : items) text += (text.empty() ? "" : ",") + item;
    return "[" + text + "]";
}

void AllianceManager::AddFreeColors(List<std::string>& colors) const
{
    // The check for duplicates matters because the list may already hold purchased colours when
    // AllianceData::LoadFromDict passes it in.
    for (const AllianceColorData& color : ColorBlueprints)
        if (color.colorCost == 0 && !colors.Contains(color.colorHex)) colors.Add(color.colorHex);
}
