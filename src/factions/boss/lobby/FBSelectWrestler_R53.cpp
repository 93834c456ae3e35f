#include "factions/boss/lobby/FBSelectWrestler_R53.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/boss/lobby/FBCreateRoom_R53.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/boss/lobby/FBRoomDetail_R53.h"
#include "factions/boss/lobby/LobbySuperstar.h"
#include "factions/home/FactionHomeController_r47.h"
#include "superstars/mentors/MentorSlotPrematchScreen_R49.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(FBSelectWrestlerTile_R53)
{
    FIELDS(superstarLook, nameText, m_RarityStars, m_FrameSelected)
    OPTIONAL_FIELDS(mentorSlotUI)
    BUTTONS(OnSelect)
}
DESCRIBE(FBSelectWrestler_R53)
{
    TEMPLATE("Prefabs/fb_select_wrestler");
    FIELDS(m_SlotPart, tilePrefab)
}

void FBSelectWrestlerTile_R53::Populate(const Ptr<WrestlerItem>& superstar, bool isSelected, const Ref<FBSelectWrestler_R53>& screen)
{
    controller = screen;
    wrestlerItem = superstar;
    superstarLook->Populate(*superstar);
    Write(nameText, ZQXLocalization::Get(superstar->Form->Name()));
    WrestlerTileScript::SetRarityStars(superstar, m_RarityStars);
    Switch(m_FrameSelected, isSelected);
    if (!mentorSlotUI) return;
    mentorSlotUI->SetHideIfNoMentorEquipped();
    mentorSlotUI->SetPreventClick();
    mentorSlotUI->UpdateUI(superstar, {superstar});
}
void FBSelectWrestlerTile_R53::OnSelect() { controller->OnSelect(wrestlerItem); }

// ---- The screen

void FBSelectWrestler_R53::Open(SelectWrestlerFrom from, const Ptr<WrestlerItem>& selected)
{
    List<Ptr<WrestlerItem>> lineup;
    for (const auto& [style, superstar] : FBLineupManager_R53::Instance()->lineupDict) lineup.Add(superstar);
    FBLobbyUI_R53::Enter(
        "fb_select_wrestler", New<ScreenInfo>(ScreenInfo{{"wrestlers", lineup}, {"call_from", from}, {"selectedWrestler", selected}}));
}

Routine FBSelectWrestler_R53::PushRoutine(Ptr<ScreenInfo> info)
{
    callFrom = info->Get<SelectWrestlerFrom>("call_from");
    m_before = info->TryGet<Ptr<WrestlerItem>>("selectedWrestler");
    m_choice = nullptr;
    Empty(m_SlotPart);
    for (const Ptr<WrestlerItem>& superstar : info->Get<List<Ptr<WrestlerItem>>>("wrestlers"))
        Instantiate(tilePrefab, m_SlotPart)->GetComponent<FBSelectWrestlerTile_R53>()->Populate(superstar, superstar == m_before, this);
    closeScreenCallback = Bind(this, &FBSelectWrestler_R53::HandOver);
    return UIScreen::PushRoutine(std::move(info));
}

void FBSelectWrestler_R53::OnSelect(const Ptr<WrestlerItem>& superstar)
{
    if (IsClosing()) return; // a hasty second press
    if (superstar != m_before) m_choice = superstar;
    CloseScreen();
}

void FBSelectWrestler_R53::HandOver() const
{
    const Ref<FactionHomeController_r47> home = UIManager::Instance()->TryGetScreen<FactionHomeController_r47>();
    if (!m_choice || !home || home->currentTabIndex != FactionHomeController_r47::kBossTab) return;
    FBLobbyUI_R53& lobby = *home->m_FBLobby;
    if (callFrom == SelectWrestlerFrom::FBCreateRoom) lobby.CreateRoom()->WrestlerSelectCallback(m_choice);
    else lobby.RoomDetail()->WrestlerSelectCallback(m_choice, callFrom == SelectWrestlerFrom::FBJoinRoom);
}
