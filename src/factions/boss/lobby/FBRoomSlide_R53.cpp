#include "factions/boss/lobby/FBRoomSlide_R53.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/CanvasGroup.h"
#include "factions/boss/BossAbilityItem.h"
#include "factions/boss/BossAbilityTileScript_R53.h"
#include "factions/boss/BossBoostTiles.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/FBLineupBossInfoController_R53.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/boss/ScoutBoostItem.h"
#include "factions/boss/ScoutMissionManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(FBRoomSlide_R53) {}
DESCRIBE(FBRoomSlideViewMyStat_R53)
{
    FIELDS(boss, m_BossHP_txt, viewMyStatUiEffect)
    BUTTONS(OnClickViewMyStat)
}
DESCRIBE(FBRoomSlideBossAbility_R53) { FIELDS(m_EveryTurnPart, everyTurnTiles, m_UtilityPart, utilityTiles, tilePrefab) }
DESCRIBE(FBRoomSlideScoutingBoost_R53) { FIELDS(m_BoostPart, tilePrefab, nothingScouted) }

// ---- The boss

void FBRoomSlideViewMyStat_R53::Populate(const Ptr<FBRoomData_R53>& room)
{
    selectedRoom = room;
    if (!room->bossItem) return;
    boss->Populate(room->bossItem);
    Write(m_BossHP_txt, Format("{0}/{0}", ZQXLocalization::GetFormattedNumber(room->bossItem->Form->HP)));
}

void FBRoomSlideViewMyStat_R53::UpdateViewMyStatState(bool hasJoined) { viewMyStatUiEffect->SetAlpha(hasJoined ? 1 : 0.5f); }

void FBRoomSlideViewMyStat_R53::OnClickViewMyStat()
{
    if (const Ptr<WrestlerItem> superstar = FBLobbyManager_R53::Instance()->GetJoinedWrestler(selectedRoom))
        FBLobbyUI_R53::Enter("fb_view_my_stat", New<ScreenInfo>(ScreenInfo{{"wrestler", superstar}, {"selected_room", selectedRoom}}));
}

// ---- His moves

void FBRoomSlideBossAbility_R53::Populate(const Ptr<FBRoomData_R53>& room)
{
    if (room->bossItem) Show(*room->bossItem);
}

void FBRoomSlideBossAbility_R53::Show(const BossItem& boss)
{
    const List<Ptr<BossAbilityItem>>& abilities = boss.UniqueBossAbilityItems;
    for (size_t i = 0; i < abilities.size(); ++i) GetTile(i, abilities[i]->isEveryTurnAbility)->Populate(abilities[i], boss.Form->Diff);
    for (size_t i = 0; i < tilesUI.size(); ++i) Switch(tilesUI[i], i < abilities.size());
    const auto isEveryTurn = [](const Ptr<BossAbilityItem>& ability) { return ability->isEveryTurnAbility; };
    Switch(m_EveryTurnPart, std::ranges::any_of(abilities, isEveryTurn));
    Switch(m_UtilityPart, !std::ranges::all_of(abilities, isEveryTurn));
}

Ref<BossAbilityTileScript_R53> FBRoomSlideBossAbility_R53::GetTile(size_t index, bool isEveryTurn)
{
    const Ref<SceneObject>& part = isEveryTurn ? everyTurnTiles : utilityTiles;
    if (index < tilesUI.size()) tilesUI[index]->GetObject().SetParent(part);
    else tilesUI.Add(Instantiate(tilePrefab, part)->GetComponent<BossAbilityTileScript_R53>());
    return tilesUI[index];
}

// ---- The scouts

void FBRoomSlideScoutingBoost_R53::Populate(const Ptr<FBRoomData_R53>&)
{
    Empty(m_BoostPart);
    const Ref<ScoutMissionManager>& scouts = ScoutMissionManager::Instance();
    for (const ScoutBoostInfo& boost : scouts ? scouts->GetScoutBoostInfo() : List<ScoutBoostInfo>())
        Instantiate(tilePrefab, m_BoostPart)->GetComponent<FBRoomSlideScoutingBoostTile_R53>()->Populate(boost);
    Switch(nothingScouted, m_BoostPart->ChildCount() == 0);
}
