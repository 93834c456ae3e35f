#include "factions/invasion/city/InvasionMapNodeInfoTileScript_r28.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/ScreenQueries.h"
#include "battle/preparation/PVESidebarController.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Find.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "factions/invasion/city/InvasionMapCylinderController_r28.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/map/InvasionMapUIController_R28.h"
#include "factions/invasion/shared/SharedSpritesHolder_R28.h"
#include "pvp/LKOpponentData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(InvasionMapNodeInfoTileScript_r28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_slot_info_r28");
    FIELDS(TagTeamImage, SingleImage, TagTeamFrames, SingleFrame, EmptySlotTexts, DefensiveSlotNameText, SlotNumberText)
    FIELDS(DefensiveStateContainer, DefensiveStateText, SlotTalentContainer, SlotTalentText, SlotOwnerText, CityHealthText, CityHealthFill)
    FIELDS(ShowTween, HideTween, SetDefenseButton, GoButton, GoLabel)
    OPTIONAL_FIELDS(WrestlerShowTween, WrestlerHideTween)
    BUTTONS(OnClickSetDefensive, ShowCityHealthInfoToolTip)
}

static Ref<InvasionMapCylinderController_r28> CityMap() { return InvasionMapCylinderController_r28::Existing(); }

static std::string GetCity()
{
    const Ref<InvasionMapNodeInfoTileScript_r28> info = FindScreen<InvasionMapNodeInfoTileScript_r28>();
    return info && info->MapNodeState() ? info->MapNodeState()->ElementData.CityName() : "";
}
static const ScreenFacts s_facts("frontEnd_invasion_slot_info_r28", {.title = &GetCity});

// ---- The stack

// The panel lies where the menu's buttons are.
static void ClearBottom()
{
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->HideBottomMenuButtons();
}

Routine InvasionMapNodeInfoTileScript_r28::PushRoutine(Ptr<ScreenInfo> info)
{
    ClearBottom();
    if (info && info->KeyExists("MapNodeState"))
        PopulateSlotStateData(info->Get<Ptr<InvasionMapNodeStateData>>("MapNodeState"), /*playTween=*/true);
    return UIScreen::PushRoutine(info);
}

// However it goes, the map takes taps again.
Routine InvasionMapNodeInfoTileScript_r28::PopRoutine()
{
    if (const Ref<InvasionMapCylinderController_r28> map = CityMap()) map->NodeSelected = false;
    mSlotWrestlerAnimation.Stop();
    mInfoWindowActive = false;
    m_node = nullptr;
    return UIScreen::PopRoutine();
}

void InvasionMapNodeInfoTileScript_r28::OnMenuChange(Callback<> done)
{
    PVESidebarController::ShowSidebar(/*show=*/false, /*createIfNeeded=*/false);
    UIScreen::OnMenuChange(std::move(done));
}
void InvasionMapNodeInfoTileScript_r28::CloseScreen()
{
    PVESidebarController::ShowSidebar(/*show=*/false, /*createIfNeeded=*/false);
    UIScreen::CloseScreen();
}

void InvasionMapNodeInfoTileScript_r28::Back()
{
    const Ref<InvasionMapUIController_R28> overview = FindOnStack<InvasionMapUIController_R28>();
    if (!overview) return CloseScreen();
    overview->FocusTweens();
    UIManager::Instance()->QueuePopToScreen<InvasionMapUIController_R28>();
}

void InvasionMapNodeInfoTileScript_r28::OnFocus()
{
    ClearBottom();
    Switch(hideFocusRoot, true);
    if (m_node) PopulateSlotStateData(m_node, /*playTween=*/true);
    if (const Ref<InvasionMapCylinderController_r28> map = CityMap()) map->ShowInvasionCylinder();
    UIScreen::OnFocus();
}

void InvasionMapNodeInfoTileScript_r28::OnLostFocus()
{
    Switch(hideFocusRoot, false);
    if (const Ref<InvasionMapCylinderController_r28> map = CityMap()) map->HideInvasionCylinder();
    UIScreen::OnLostFocus();
}

// ---- Closing by a second tap on the node

bool InvasionMapNodeInfoTileScript_r28::IsAnyTweenActive() const { return ShowTween->AnyTweenPlaying() || HideTween->AnyTweenPlaying(); }

void InvasionMapNodeInfoTileScript_r28::CloseEventInfo()
{
    if (!std::exchange(mInfoWindowActive, false)) return;
    if (const Ref<InvasionMapCylinderController_r28> map = CityMap()) map->NodeSelected = true;
    HideTween->PlayWithCallback(Bind(this, &InvasionMapNodeInfoTileScript_r28::TweenCallback));
}

void InvasionMapNodeInfoTileScript_r28::TweenCallback() { StartRoutine(CloseWhenOnTop(this)); }

// ---- The node

void InvasionMapNodeInfoTileScript_r28::PopulateSlotStateData(const Ptr<InvasionMapNodeStateData>& state, bool playTween)
{
    if (!state || !state->MapNodeLayout) return;
    const bool isOther = !m_node || m_node->NodeID != state->NodeID;
    m_node = state;
    if (isOther) m_shown = 0;
    mSlotWrestlerAnimation.Stop();
    mSlotWrestlerAnimation = StartRoutine(SlotWrestlerAnimation());

    const InvasionElementData_R28& city = state->ElementData;
    DefensiveSlotNameText->SetText(
        ZQXLocalization::Fill("!!INVASION_SET_DEFENSE_DEFENSE_NUMBER", city.CityName(), ZQXLocalization::Get(state->MapNodeLayout->Title)));
    SlotNumberText->SetText(
        ZQXLocalization::Fill("!!INVASION_CITY_NODES_NUMBER", state->FilledDefenseSlots(), state->MapNodeLayout->SlotCount));
    CityHealthText->SetText(Grouped(city.remainSlotCount) + "/" + Grouped(city.totalSlotCount));
    CityHealthFill->SetFillAmount(float(city.remainSlotCount) / float(std::max(city.totalSlotCount, 1)));
    if (playTween) ShowTween->Play();
    mInfoWindowActive = true;
    ShowButtons();
    IsActive = true;
}

void InvasionMapNodeInfoTileScript_r28::ShowButtons()
{
    const InvasionElementData_R28& city = m_node->ElementData;
    const bool isPreparing = city.IsDuringSetDefenseMode();
    Switch(SetDefenseButton, isPreparing);
    Switch(GoButton, !isPreparing);
    Write(SetDefenseButton->GetComponentBelow<Text>(),
        ZQXLocalization::Get(m_node->FilledDefenseSlots() < m_node->MapNodeLayout->SlotCount ? "!!INVASION_INFO_TAP_TO_SET_DEFENSE"
                                                                                             : "!!INVASION_INVADE_VIEW_MY_CITY_BUTTON"));
    const bool hasFoes = !city.IsDefenseTeam() && !m_node->IsTakenOver();
    GoLabel->SetText(ZQXLocalization::Get(hasFoes ? "!!INVASION_BUTTON_TAP_TO_ATTACK" : "!!INVASION_INVADE_VIEW_MY_CITY_BUTTON"));
    const Ptr<InvasionMapNodeStateData> last = city.FinalNodeStateData();
    SetDefenseButton->SetInteractable(m_node->IsFinal() || (last && last->FilledDefenseSlots() > 0)); // whoever holds that one has the city
    GoButton->SetInteractable(m_node->FilledDefenseSlots() > 0 && (city.IsDefenseTeam() || m_node->CanBeAttacked));
}

void InvasionMapNodeInfoTileScript_r28::OnClickSetDefensive()
{
    if (m_node && mInfoWindowActive && UIManager::Instance()->IsIdle())
        UIManager::Instance()->QueuePush("frontEnd_invasion_set_defensive_r28", New<ScreenInfo>(ScreenInfo{{"map_node_state", m_node}}));
}

void InvasionMapNodeInfoTileScript_r28::ShowCityHealthInfoToolTip()
{
    UIToolTipController::Instance()->Show(
        FindBelow(GetObject(), "CityHealthPanel"), {}, ZQXLocalization::Get("!!INVASION_CITY_STRENGTH_TOOLTIP"));
}

// ---- Its places, one after the other

Routine InvasionMapNodeInfoTileScript_r28::SlotWrestlerAnimation()
{
    for (; m_node && m_node->MapNodeLayout; ++m_shown) {
        const InvasionMapNodeData_r28& row = *m_node->MapNodeLayout;
        if (m_shown >= row.SlotCount) m_shown = 0;
        const Ptr<InvasionMapNodeSlotStateData> slot = m_node->Slots.Get(std::to_string(m_shown));
        if (slot && slot->DefenseSlot()) LoadSlotUI(*slot, row.SlotType);
        else LoadSlotPlaceholder(row.SlotType);
        PlayTween(WrestlerShowTween);
        co_await Seconds(3);
        if (row.SlotCount < 2) co_return;
        PlayTween(WrestlerHideTween);
        co_await Seconds(1);
    }
}

static void ShowPortrait(const Ref<Image>& image, const Ptr<WrestlerItem>& superstar)
{
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(superstar->Form->PortraitTextureBig(), image);
}

void InvasionMapNodeInfoTileScript_r28::LoadSlotUI(const InvasionMapNodeSlotStateData& slot, InvasionMapSlotType type)
{
    const Ptr<InvasionUserSlotData> entry = slot.Defender();
    if (!entry) return LoadSlotPlaceholder(type);
    const List<Ptr<WrestlerItem>> superstars = entry->Wrestlers();
    const bool isSingle = type == InvasionMapSlotType::Single;
    for (const Ref<SceneObject>& text : EmptySlotTexts) Switch(text, false);
    Switch(SingleFrame, isSingle);
    for (const Ref<SceneObject>& frame : TagTeamFrames) Switch(frame, !isSingle);
    const List<Ref<Image>> portraits = isSingle ? List<Ref<Image>>{SingleImage} : TagTeamImage;
    if (superstars.size() != portraits.size()) ResetSlot();
    else
        for (size_t i = 0; i < superstars.size(); ++i) ShowPortrait(portraits[i], superstars[i]);
    Switch(SlotTalentContainer, true);
    int talent = 0;
    for (const Ptr<WrestlerItem>& superstar : superstars) talent += superstar->Talent();
    SlotTalentText->SetText(ZQXLocalization::GetFormattedNumber(talent));
    Switch(SlotOwnerText, true);
    SlotOwnerText->SetText(entry->IsOwner() ? entry->DisplayUsername() : Text::Literal(entry->Username));
    Switch(DefensiveStateContainer, slot.SlotStatus() != InvasionSlotStatus::NA);
    DefensiveStateText->SetText(slot.DisplaySlotStatus());
}

void InvasionMapNodeInfoTileScript_r28::ResetSlot()
{
    const Ptr<Sprite> nobody = SharedSpritesHolder_R28::Instance()->CityLayoutEmtySlot;
    SingleImage->SetSprite(nobody);
    for (const Ref<Image>& image : TagTeamImage) image->SetSprite(nobody);
}

void InvasionMapNodeInfoTileScript_r28::LoadSlotPlaceholder(InvasionMapSlotType type)
{
    ResetSlot();
    for (const Ref<SceneObject>& text : EmptySlotTexts) Switch(text, true);
    Switch(SingleFrame, type == InvasionMapSlotType::Single);
    for (const Ref<SceneObject>& frame : TagTeamFrames) Switch(frame, type == InvasionMapSlotType::TagTeam);
    Switch(DefensiveStateContainer, false);
    Switch(SlotTalentContainer, false);
    Switch(SlotOwnerText, false);
}
