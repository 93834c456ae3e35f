#pragma once
#include "engine/core/Map.h"
#include "engine/scene/Component.h"
#include "factions/invasion/InvasionMapNodeStateData.h"

class Image;
class InvasionMapCylinderNodeScript_r28;
class InvasionMapTakeOverPopover_r28;
class Sprite;
class Text;
class UITweenController;
enum class PortraitShowStatus : int;

// A place of a node as a post. Without an entry it is grey.
class InvasionMapSlotItem_r28 : public Component {
    COMPONENT(InvasionMapSlotItem_r28, Component)
public:
    void Populate(const Ptr<InvasionUserSlotData>& entry, bool isInOwnCity, const Ptr<Sprite>& sprite);

    Ref<Image> SlotItem;
    Ref<SceneObject> SlotItemBorder; // around the player's own defenders
};

// What floats above a node of a city: its name, and for each team a row of posts, one for each place. The posts that a team has
// beaten have its colour.
class InvasionMapSlotTileScript_r28 : public Component {
    COMPONENT(InvasionMapSlotTileScript_r28, Component)
public:
    void Populate(const Ref<InvasionMapCylinderNodeScript_r28>& node);
    void RefreshSlotData(const Ptr<InvasionMapNodeStateData>& state);
    void UpdateVisibility(PortraitShowStatus status);
    void ActiveDefeatedUI(bool isSelected);
    void Show();
    void Hide();
    void ForceHide();
    void LoadAttackSlots() const; // the rows of an owned city by the colours of its attackers, as another way to tell them apart

    void OnAfterAnimation() override;

    Vector2 PortraitOffset{0, 0.45f}, BossOffset{0, 1.3f}; // from the node, in tenths of the screen's height

    // Parts of the template
    Ref<UITweenController> ShowTween, HideTween;
    Ref<SceneObject> QuestNameParent, TakeOverBackgroundContainer, TakeOverSmallBackgroundContainer;
    Ref<Text> QuestName;
    Ref<SceneObject> NormalCityContainer, Team1SlotContainer, Team2SlotContainer;
    Ref<SceneObject> NeutralCityContainer, Team1ForNeutralSlotContainer, Team2ForNeutralSlotContainer, Team3ForNeutralSlotContainer;
    Ref<InvasionMapTakeOverPopover_r28> TakeOverContainerScript;

private:
    using Posts = List<Ref<InvasionMapSlotItem_r28>>;
    void LoadDefenesSlots(const Posts& posts) const;
    bool LoadAttackSlotUI(const std::string& team, const Posts& posts) const; // whether there is something to show
    bool IsFallen() const;

    Ref<InvasionMapCylinderNodeScript_r28> mMapNodeToAlign;
    Ptr<InvasionMapNodeStateData> mNodeState;
    bool Active = true;
};
