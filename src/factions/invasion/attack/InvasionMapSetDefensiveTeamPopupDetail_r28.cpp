#include "factions/invasion/attack/InvasionMapSetDefensiveTeamPopupDetail_r28.h"

#include "app/home/ScreenQueries.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "factions/invasion/attack/InvasionMapSetDefensiveTeam_r28.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/shared/SharedSpritesHolder_R28.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"

DESCRIBE(InvasionMapSetDefensiveTeamPopupDetail_r28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_set_defense_detail_popup_r28");
    FIELDS(defensePopupTile, scrollContent, popupTitle, guard)
}

Routine InvasionMapSetDefensiveTeamPopupDetail_r28::PushRoutine(Ptr<ScreenInfo> info)
{
    Empty(scrollContent);
    if (const auto node = info->TryGet<Ptr<InvasionMapNodeStateData>>("map_node_state")) {
        popupTitle->SetText(
            ZQXLocalization::Get(node->ElementData.IsDefenseTeam() ? "!!INVASION_INFO_YOUR_DEFENSE" : "!!INVASION_INFO_OPPONENT_DEFENSE"));
        ShowGuard(*node);
        for (const auto& [id, slot] : node->Slots)
            Instantiate(defensePopupTile, scrollContent)->GetComponent<InvasionMapSetDefensiveTeamPopupDetail_Tile_r28>()->Populate(*slot);
    }
    return UIScreen::PushRoutine(info);
}

// In the ring, if anybody stands at one of the places.
void InvasionMapSetDefensiveTeamPopupDetail_r28::ShowGuard(const InvasionMapNodeStateData& node)
{
    Ptr<WrestlerItem> first;
    for (const auto& [id, slot] : node.Slots)
        if (const Ptr<InvasionUserSlotData> defender = slot->Defender(); !first && defender && !defender->Wrestlers().empty())
            first = defender->Wrestlers()[0];
    Switch(guard, bool(first));
    if (first) guard->SetLook(FighterLook::Of(*first));
}

// ---- A place

DESCRIBE(InvasionSlotColumn) { FIELDS(root, superstars, state, owner, talent, stateText) }
DESCRIBE(InvasionMapSetDefensiveTeamPopupDetail_Tile_r28)
{
    FIELDS(WrestlerTilePrefab, needToSetDefenseVFX, overlayImage, wonText, battlingText, attackBackground, own, foes, defenseTitleText,
        callToAction, callToActionText)
    BUTTONS(OnClick)
}

void InvasionMapSetDefensiveTeamPopupDetail_Tile_r28::LoadWerstlerUI(
    const InvasionSlotColumn& column, const Ptr<InvasionUserSlotData>& entry, int places) const
{
    const List<Ptr<WrestlerItem>> team = entry ? entry->Wrestlers() : List<Ptr<WrestlerItem>>();
    Empty(column.superstars);
    Switch(column.owner, bool(entry));
    Switch(column.talent->GetObject().GetParent(), !team.empty());
    if (entry) column.owner->SetText(entry->IsOwner() ? entry->DisplayUsername() : Text::Literal(entry->Username));
    column.talent->SetText(ZQXLocalization::GetFormattedNumber(entry ? entry->TotalSlotTalent() : 0));
    for (int i = 0; i < places; ++i) {
        const Ref<WrestlerTileScript> tile = Instantiate(WrestlerTilePrefab, column.superstars)->GetComponent<WrestlerTileScript>();
        tile->TileMode = WrestlerTileMode::DefensiveSSWrestlerSelect;
        tile->Populate(i < team.Count() ? team[size_t(i)] : nullptr);
        tile->SetButtonInteractability(false);
        tile->SetTalentGroup(false);
        tile->SetLevelGroup(false);
    }
}

static int PlacesOf(const InvasionMapNodeStateData& node)
{
    return node.MapNodeLayout && node.MapNodeLayout->SlotType == InvasionMapSlotType::TagTeam ? 2 : 1;
}

void InvasionMapSetDefensiveTeamPopupDetail_Tile_r28::Populate(const InvasionMapNodeSlotStateData& slot)
{
    const InvasionMapNodeStateData& node = slot.NodeStateData;
    mCurrentSlotIndex = TFUtils::GetIntValue(slot.SlotID);
    defenseTitleText->SetText(ZQXLocalization::Fill("!!INVASION_SET_DEFENSE_DEFENSE_SLOT", node.ElementData.CityName(),
        node.MapNodeLayout ? ZQXLocalization::Get(node.MapNodeLayout->Title) : "", mCurrentSlotIndex + 1));
    if (node.ElementData.IsDefenseTeam()) ShowOwn(slot);
    else ShowFoes(slot);
}

void InvasionMapSetDefensiveTeamPopupDetail_Tile_r28::ShowOwn(const InvasionMapNodeSlotStateData& slot)
{
    const bool hasDefence = slot.HasDefenders(), isPreparing = slot.NodeStateData.ElementData.IsDuringSetDefenseMode();
    const bool isLost = slot.SlotStatus() == InvasionSlotStatus::Defeated;
    Switch(foes.root, false);
    Switch(attackBackground, false);
    Switch(wonText, false);
    Switch(battlingText, false);
    LoadWerstlerUI(own, slot.Defender(), PlacesOf(slot.NodeStateData));
    Switch(own.state, !isPreparing && isLost);
    own.stateText->SetText(slot.DisplaySlotStatus());
    Switch(needToSetDefenseVFX, isPreparing && !hasDefence);
    Switch(overlayImage, !isPreparing && (isLost || !hasDefence));
    ShowAction(hasDefence    ? "!!INVASION_INFO_VIEW_DEFENSE_SLOT"
               : isPreparing ? "!!INVASION_INFO_TAP_TO_SET_DEFENSE"
                             : "!!INVASION_CITY_EMPTY_SLOT",
        /*isLeft=*/false);
}

// In the half that nobody stands in.
void InvasionMapSetDefensiveTeamPopupDetail_Tile_r28::ShowAction(const char* label, bool isLeft)
{
    Switch(callToAction, label != nullptr);
    if (!label) return;
    callToActionText->SetText(ZQXLocalization::Get(label));
    const float middle = isLeft ? 0.25f : 0.75f;
    callToAction->GetRectTransform().SetAnchors({middle, 0.5f}, {middle, 0.5f});
}

void InvasionMapSetDefensiveTeamPopupDetail_Tile_r28::ShowFoes(const InvasionMapNodeSlotStateData& slot)
{
    const Ptr<InvasionUserSlotData> defender = slot.Defender(), attack = slot.CurrentOwnerSlot();
    const InvasionSlotStatus status = attack ? attack->Status : InvasionSlotStatus::NA;
    const bool hasDefence = defender && !defender->Wrestlers().empty(), isBusy = status != InvasionSlotStatus::NA;
    LoadWerstlerUI(foes, defender, PlacesOf(slot.NodeStateData));
    Switch(foes.state, isBusy);
    foes.stateText->SetText(InvasionUserSlotData::GetDisplaySlotStatus(status));
    constexpr float kTint = 0.25f;
    const int team = slot.NodeStateData.ElementData.team_position_rotate();
    Switch(attackBackground, isBusy);
    attackBackground->SetColor(SharedSpritesHolder_R28::GetInvasionCircleCityColor(team).WithAlpha(kTint));
    Switch(own.root, isBusy);
    if (isBusy) LoadWerstlerUI(own, attack, attack->Wrestlers().Count());
    Switch(own.state, false);
    Switch(wonText, status == InvasionSlotStatus::Defeated);
    Switch(battlingText, status == InvasionSlotStatus::Battle);
    Switch(needToSetDefenseVFX, hasDefence && !isBusy);
    Switch(overlayImage, !hasDefence || status == InvasionSlotStatus::Defeated);
    ShowAction(isBusy       ? nullptr
               : hasDefence ? "!!INVASION_BUTTON_TAP_TO_ATTACK"
                            : "!!INVASION_CITY_EMPTY_SLOT",
        /*isLeft=*/true);
}

void InvasionMapSetDefensiveTeamPopupDetail_Tile_r28::OnClick()
{
    if (const Ref<InvasionMapSetDefensiveTeam_r28> places = FindOnStack<InvasionMapSetDefensiveTeam_r28>())
        places->UpdateDefenseSlotBySlotIndex(mCurrentSlotIndex);
    if (const Ref<UIScreen> popup = GetComponentAbove<InvasionMapSetDefensiveTeamPopupDetail_r28>()) popup->CloseScreen();
}
