/*
 * Maps the victory animation table to rows and picks which one a side gets for a battle.
 * FindExlusiveVictory looks for a row tied to the side's own groups, while GetVictoryLists and
 * SetRandomVictory draw from the rows tied to none and put the result in SelectedVictories,
 * indexed by side. ResetRandomVictory must run before SetRandomVictory, since it makes the two
 * places that are written to. Each row holds its own bundle, which is loaded by a routine and
 * released for the whole table at once.
 */
#include "superstars/rows/VictoryAnimData.h"
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/Enums.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/Any.h"
#include "engine/core/Random.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

TABLE(VictoryAnimDataManager, "db_VictoryAnim.json", TableFormat::NewJson)
COLUMNS(VictoryAnimData)
{
    COLUMN("ID", ID)
    COLUMN("PrefabFileName", TemplateFileName)
    COLUMN("Exclusive", Exclusive)
    COLUMN("Tag", Tag)
    COLUMN("WrestlerA_GroupID", WrestlerA_GroupID)
    COLUMN("WrestlerB_GroupID", WrestlerB_GroupID)
    COLUMN("Using_Props", Using_Props)
}

std::string VictoryAnimData::GetVictoryAssetBundleName() const
{
    return LKAssetBundleDownloader::GetVictoryAssetBundleName(TemplateFileName);
}
Routine VictoryAnimData::LoadVictoryAssetBundleRoutine(const Ptr<VictoryAnimData>& row, HeldBundle::Done done, Any parameter)
{
    // The row's Ptr travels with the address of its bundle, so the routine is not left with a bare
    // pointer into the row.
    return HeldBundle::Load({row, &row->m_bundle}, row->GetVictoryAssetBundleName(), true, std::move(done), std::move(parameter));
}

Ptr<VictoryAnimData> VictoryAnimDataManager::FindExlusiveVictory(const List<Ptr<WrestlerItem>>& side, bool mustMatch, int targetIndex)
{
    if (!PlayerInfoScript::State().CurrentActiveQuest) return nullptr;
    // A place beyond the list or a null item gives an empty id, which the checks below treat as
    // nobody there.
    auto groupOf = [&](int place) {
        return place < side.Count() && side[size_t(place)] ? side[size_t(place)]->Form->GroupID() : std::string_view();
    };
    const std::string_view first = groupOf(0), second = groupOf(1);
    if (LKGame_R50::GetSpecialMatchType() == SpecialMatchType::Single) {
        if (targetIndex == 1 || first.empty()) return nullptr;
        return Find([&](const VictoryAnimData& row) { return row.Exclusive && row.WrestlerA_GroupID == first; });
    }
    if (first.empty() || second.empty()) return nullptr;
    // Order counts: a row with A = X and B = Y fits X in first place and Y in second, not the
    // reverse. With forTag the row must also be marked Tag.
    auto find = [&](bool forTag, std::string_view a, std::string_view b) {
        return Find([&](const VictoryAnimData& row) {
            return row.Exclusive && (row.Tag || !forTag) && row.WrestlerA_GroupID == a && row.WrestlerB_GroupID == b;
        });
    };
    Ptr<VictoryAnimData> ofPair = find(/*forTag*/ false, first, second);
    if (ofPair || mustMatch) return ofPair;
    // The other id must be empty here, so a row made for a pair does not stand in for one
    // superstar of a different pair.
    if (targetIndex == 0) return find(/*forTag*/ true, first, {});
    if (targetIndex == 1) return find(/*forTag*/ true, {}, second);
    return nullptr;
}

List<Ptr<VictoryAnimData>> VictoryAnimDataManager::GetVictoryLists()
{
    List<Ptr<VictoryAnimData>> found;
    const bool isTagMatch = LKGame_R50::GetSpecialMatchType() == SpecialMatchType::TagTeam; // in all others one celebrates alone
    for (const Ptr<VictoryAnimData>& row : GetDatabase())
        if (!row->Exclusive && row->Tag == isTagMatch) found.Add(row);
    return found;
}
void VictoryAnimDataManager::ResetRandomVictory() { SelectedVictories.assign(2, nullptr); }
void VictoryAnimDataManager::SetRandomVictory(int side)
{
    List<Ptr<VictoryAnimData>> drawn = GetVictoryLists();
    // With 4 rows the index runs from 0 to 3; an empty list has no index to draw.
    if (!drawn.empty()) SelectedVictories[size_t(side)] = drawn[size_t(Random::Below(drawn.Count()))];
}
Ptr<VictoryAnimData> VictoryAnimDataManager::GetVictoryAnimBySSGroupID(std::string_view groupID)
{
    return Find([&](const VictoryAnimData& row) { return row.WrestlerA_GroupID == groupID; });
}
void VictoryAnimDataManager::UnloadAllVictoryAssetBundles()
{
    if (!ZQXResourceManager::IsUsingAssetBundles()) return;
    for (const Ptr<VictoryAnimData>& row : GetDatabase()) row->UnloadRosterAssetBundle();
}
void VictoryAnimDataManager::Clear()
{
    DataManager::Clear();
    SelectedVictories.clear();
}
