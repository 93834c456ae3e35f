#include "factions/invasion/attack/InvasionMapSetDefensiveTeam_Tile_r28.h"

#include "app/assets/ZQXLODManager.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/preparation/PVEPrepScreenWrestlerSlot.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "pvp/PVPOpponentMatchTileScript.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(InvasionMapSetDefensiveTeam_Tile_r28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_set_defensive_tile_r28");
    FIELDS(Prepare_RootContent, SettleSlotPanel, EmptySlotPanel, HeadlineText, BodylineText, Battle_RootContent, DefenseSlotStatusObject)
    FIELDS(
        DefenseSlotStatusText, OpponentName, TeamTalent, SingleSlotObjects, TagTeamSlotObjects, SingleTeamSlotScripts, TagTeamSlotScripts)
    OPTIONAL_FIELDS(SetDefenseDone_Show, SetDefenseDone_Show_Lowrez_MHirez, val_BoostCounter, OpponentLinkArt, emptyText)
}

void InvasionMapSetDefensiveTeam_Tile_r28::Populate(const Ptr<InvasionMapNodeSlotStateData>& slot, const Ref<SceneObject>& infoParent)
{
    const bool isDefence = slot && slot->NodeStateData.ElementData.IsDefenseTeam();
    const InvasionMapNodeData_r28* node = slot ? slot->NodeStateData.MapNodeLayout : nullptr;
    m_type = node ? node->SlotType : InvasionMapSlotType::None;
    Switch(Prepare_RootContent, isDefence);
    Switch(Battle_RootContent, !isDefence);
    Switch(DefenseSlotStatusObject, false);
    for (const Ref<PVEPrepScreenWrestlerSlot>& face : Slots()) face->PopupParent = infoParent;
    if (isDefence) ShowSetDefenseUI(*slot);
    else ShowDefenseSlotDetail(slot);
}

List<Ref<PVEPrepScreenWrestlerSlot>> InvasionMapSetDefensiveTeam_Tile_r28::Slots() const
{
    if (m_type == InvasionMapSlotType::TagTeam) return TagTeamSlotScripts;
    return {SingleTeamSlotScripts};
}

// ---- A place of the player's team

void InvasionMapSetDefensiveTeam_Tile_r28::ShowSetDefenseUI(const InvasionMapNodeSlotStateData& slot)
{
    const bool hasDefence = slot.HasDefenders();
    const InvasionMapNodeStateData& node = slot.NodeStateData;
    Switch(SettleSlotPanel, hasDefence);
    Switch(EmptySlotPanel, !hasDefence);
    HeadlineText->SetText(ZQXLocalization::Get(!hasDefence                     ? "!!INVASION_SET_DEFENSE_YOUR_DEFENSE_NO"
                                               : slot.DefenseSlot()->IsOwner() ? "!!INVASION_SET_DEFENSE_YOUR_DEFENSE_YES"
                                                                               : "!!INVASION_SET_DEFENSE_ALREADY"));
    BodylineText->SetText(ZQXLocalization::Fill("!!INVASION_SET_DEFENSE_DEFENSE_SLOT", node.ElementData.CityName(),
        node.MapNodeLayout ? ZQXLocalization::Get(node.MapNodeLayout->Title) : "", TFUtils::GetIntValue(slot.SlotID) + 1));
}

void InvasionMapSetDefensiveTeam_Tile_r28::PlaySuccessEffect()
{
    PlayTween(ZQXLODManager::IsHDDevice() ? SetDefenseDone_Show : SetDefenseDone_Show_Lowrez_MHirez);
}

// ---- A place of others

void InvasionMapSetDefensiveTeam_Tile_r28::ShowDefenseSlotDetail(const Ptr<InvasionMapNodeSlotStateData>& slot)
{
    const Ptr<InvasionUserSlotData> defender = slot ? slot->Defender() : nullptr, own = slot ? slot->CurrentOwnerSlot() : nullptr;
    const List<Ptr<WrestlerItem>> superstars = defender ? defender->Wrestlers() : List<Ptr<WrestlerItem>>();
    for (const Ref<SceneObject>& part : SingleSlotObjects) Switch(part, defender && m_type == InvasionMapSlotType::Single);
    for (const Ref<SceneObject>& part : TagTeamSlotObjects) Switch(part, defender && m_type == InvasionMapSlotType::TagTeam);
    Switch(emptyText, !defender);
    Switch(OpponentName, bool(defender));
    Switch(TeamTalent->GetObject().GetParent(), bool(defender));
    UpdateLinkBadge({});
    if (!defender) return;
    Switch(DefenseSlotStatusObject, own && own->Status != InvasionSlotStatus::NA);
    if (own) DefenseSlotStatusText->SetText(own->DisplaySlotStatus());
    OpponentName->SetText(defender->IsOwner() ? defender->DisplayUsername() : Text::Literal(defender->Username));
    int talent = 0;
    const List<Ref<PVEPrepScreenWrestlerSlot>> slots = Slots();
    for (size_t i = 0; i < slots.size(); ++i) {
        slots[i]->Slot = int(i) + 1;
        slots[i]->InvasionPopulate(i < superstars.size() ? superstars[i] : nullptr, /*isOpponent=*/true, slot);
    }
    for (const Ptr<WrestlerItem>& superstar : superstars) talent += superstar->Talent();
    TeamTalent->SetText(ZQXLocalization::GetFormattedNumber(talent));
}

void InvasionMapSetDefensiveTeam_Tile_r28::UpdateLinkBadge(const List<Ptr<WrestlerItem>>& defenders)
{
    if (!defenders.empty()) PVEPrepScreenController::UpdateLinkAndTrainerIcons(Slots(), /*isOpponent=*/true, defenders);
    PVEPrepScreenController::ShowBoostCount(val_BoostCounter, defenders, /*isOpponent=*/true);
    PVPOpponentMatchTileScript::ShowLink(OpponentLinkArt, defenders.empty() ? nullptr : defenders[0], /*isOpponent=*/true);
}
