#include "app/profile/LKResourceData.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/flags/FlagManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialDataManager.h"

// Rows by id, with their counts. An id that the table does not know is left out.
template <class Table, class Row>
static void ReadCounts(const Value& list, Table& table, Map<Ptr<Row>, int>& counts)
{
    counts.clear();
    for (const Value& record : list.List()) {
        const std::string id = TFUtils::LoadString(record, "ID", "");
        if (Ptr<Row> row = table.GetData(id)) counts.Set(row, TFUtils::LoadInt(record, "Count", 0));
        else LogWarning("The player owns something unknown: " + id);
    }
}

void LKResourceData::DeserializePosters(const Value& list)
{
    ReadCounts(list, PosterDataManager::Instance(), Posters);
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    for (const auto& [poster, count] : Posters) badges->UpdateNewSSBadge(poster);
    badges->DispatchRosterBadgeChanged(0);
}
void LKResourceData::DeserializeTokens(const Value& list) { ReadCounts(list, TokenDataManager::Instance(), Tokens); }

void LKResourceData::DeserializeWrestlers(const Value& list)
{
    const ValueList& records = list.List();
    if (records.empty() && !NewbieModularFTUEController::IsModularFTUECompleted()) return;

    List<Ptr<WrestlerItem>> roster;
    for (const Value& record : records) {
        Guarded("a superstar of the roster", [&] {
            if (const auto superstar = New<WrestlerItem>(record, true); superstar->Form) roster.Add(superstar);
        });
    }
    Wrestlers = std::move(roster);
    for (const Ptr<WrestlerItem>& superstar : List<Ptr<WrestlerItem>>(Wrestlers)) onWrestlerUpdated(superstar);
    UpdateMomentPosterWrestler();

    // The line-up goes on with the new objects: with the same form, or else with another of the same superstar.
    for (Ptr<WrestlerItem>& slot : PlayerInfoScript::State().PlayerWrestlers) {
        if (!slot || !slot->Form) {
            slot = nullptr;
            continue;
        }
        const Ptr<WrestlerData> form = slot->Form;
        slot = GetWrestlerFromFormId(form->ID);
        if (!slot) slot = GetWrestlerFromGroupId(form->GroupID());
    }
    SelectFirstIfNone();
}

void LKResourceData::SelectFirstIfNone()
{
    LKPlayerData& player = PlayerInfoScript::Player();
    if (player.SelectedWrestlerID().empty() && !Wrestlers.empty() && Wrestlers[0]->Form)
        player.SetSelectedWrestlerID(std::string(Wrestlers[0]->Form->ID));
}

void LKResourceData::InitUserFlags(const Value& flags) { playerFlagManager = New<FlagManager>(flags); }

const Ptr<BeltRuneManager_R39>& LKResourceData::GetBeltRuneManager()
{
    if (!m_belts) InitBeltRuneManager();
    return m_belts;
}
void LKResourceData::InitBeltRuneManager() { m_belts = New<BeltRuneManager_R39>(); }
Ptr<RuneItem_R39> LKResourceData::GetRuneItem(std::string_view id) { return GetBeltRuneManager()->GetRuneItem(id); }
void LKResourceData::AddDebugRuneData(const Ptr<RuneItem_R39>& rune) { GetBeltRuneManager()->AddDebugRuneItem(rune); }

const Ptr<PlayerLeagueManager>& LKResourceData::GetPlayerLeagueManager()
{
    if (!m_league) {
        m_league = New<PlayerLeagueManager>();
        m_league->ReadCacheOfPlayer(); // not in its constructor: this asks for the manager again
    }
    return m_league;
}

bool LKResourceData::IsBlockComplete(std::string_view tutorialBlock)
{
    const Ptr<TutorialBlock> block = TutorialDataManager::Instance().GetBlock(tutorialBlock);
    return !block || block->Completed();
}
