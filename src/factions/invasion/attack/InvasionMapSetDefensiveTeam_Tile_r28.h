#pragma once
#include "engine/scene/Component.h"
#include "factions/invasion/InvasionMapNodeStateData.h"

class Image;
class PVEPrepScreenWrestlerSlot;
class Text;
class UITweenController;

// A place of a node on the strip above the line-up: who is to be fought there, or whether it has defenders.
class InvasionMapSetDefensiveTeam_Tile_r28 : public Component {
    COMPONENT(InvasionMapSetDefensiveTeam_Tile_r28, Component)
public:
    void Populate(const Ptr<InvasionMapNodeSlotStateData>& slot, const Ref<SceneObject>& infoParent); // may be none
    void PlaySuccessEffect();
    void UpdateLinkBadge(const List<Ptr<WrestlerItem>>& defenders); // once the links of both sides are known
    List<Ref<PVEPrepScreenWrestlerSlot>> Slots() const;             // of those who defend it

private:
    void ShowSetDefenseUI(const InvasionMapNodeSlotStateData& slot);
    void ShowDefenseSlotDetail(const Ptr<InvasionMapNodeSlotStateData>& slot);

    // Parts of the template
    Ref<SceneObject> Prepare_RootContent, SettleSlotPanel, EmptySlotPanel;
    Ref<Text> HeadlineText, BodylineText;
    Ref<UITweenController> SetDefenseDone_Show, SetDefenseDone_Show_Lowrez_MHirez;
    Ref<SceneObject> Battle_RootContent, DefenseSlotStatusObject, emptyText;
    Ref<Text> OpponentName, TeamTalent, DefenseSlotStatusText, val_BoostCounter;
    Ref<Image> OpponentLinkArt;
    List<Ref<SceneObject>> SingleSlotObjects, TagTeamSlotObjects;
    Ref<PVEPrepScreenWrestlerSlot> SingleTeamSlotScripts;
    List<Ref<PVEPrepScreenWrestlerSlot>> TagTeamSlotScripts;

    InvasionMapSlotType m_type{};
};
