#pragma once
#include "engine/core/Math.h"
#include "superstars/Forward.h"
#include "superstars/tooltips/SuperstarTooltip.h"

class Image;
class Text;
class Transform;
enum class PlayerType : int;

// The three moves of a superstar with what they do, and his critical hits. "MoveDamage" Ptr<WrestlerItem>; "CritMove" List<int>:
// chance and damage; "EffectMove" BuffList, for outside a battle; "Isopp" and "tooltipdown" bool.
class RosterSuperstarDetailsMovesDamageTooltip : public SuperstarTooltip {
    COMPONENT(RosterSuperstarDetailsMovesDamageTooltip, SuperstarTooltip)
public:
    void Populate(Ptr<ScreenInfo> info) override;

    List<Ref<Transform>> helpMoveTileParents;
    Ref<SceneObject> helpMoveTilePrefab;
    List<Ref<Text>> helpMoveDescriptions, helpMoveLevel, helpMoveCost;
    Ref<Text> CritMoveValue, CritDmgMoveValue;
    List<Ref<Image>> GemIcon;

private:
    std::string Describe(size_t slot, const Ptr<WrestlerItem>& wrestler, PlayerType side, const BuffList& effects) const;
};

// The moves that a superstar brings along. "wrestler" Ptr<WrestlerItem>
class RosterSuperstarDetailsMovesTooltip : public Component, public UIToolTipScreen {
    COMPONENT(RosterSuperstarDetailsMovesTooltip, Component)
public:
    void Populate(Ptr<ScreenInfo> info) override;

    Ref<Transform> moveTileGroup;
    Ref<SceneObject> moveTilePrefab;
};
