#pragma once
#include "factions/invasion/InvasionMapNodeStateData.h"
#include "ui/stack/UIScreen.h"

class FigurePicture;
class Image;
class Text;

// All places of a node below each other: "map_node_state". A tap on one brings it into view on the screen below.
class InvasionMapSetDefensiveTeamPopupDetail_r28 : public UIScreen {
    COMPONENT(InvasionMapSetDefensiveTeamPopupDetail_r28, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    void ShowGuard(const InvasionMapNodeStateData& node);

    Ref<SceneObject> defensePopupTile, scrollContent;
    Ref<Text> popupTitle;
    Ref<FigurePicture> guard;
};

// Superstars with their owner and talent.
struct InvasionSlotColumn {
    RECORD(InvasionSlotColumn)
    Ref<SceneObject> root, superstars, state;
    Ref<Text> owner, talent, stateText;
};

// One of them: the player's team on the left, the defenders on the right.
class InvasionMapSetDefensiveTeamPopupDetail_Tile_r28 : public Component {
    COMPONENT(InvasionMapSetDefensiveTeamPopupDetail_Tile_r28, Component)
public:
    void Populate(const InvasionMapNodeSlotStateData& slot);
    void OnClick();

private:
    void ShowAction(const char* label, bool isLeft); // none: there is nothing to do
    void LoadWerstlerUI(const InvasionSlotColumn& column, const Ptr<InvasionUserSlotData>& entry, int places) const;
    void ShowOwn(const InvasionMapNodeSlotStateData& slot);
    void ShowFoes(const InvasionMapNodeSlotStateData& slot);

    Ref<SceneObject> WrestlerTilePrefab, needToSetDefenseVFX, overlayImage, wonText, battlingText;
    Ref<Image> attackBackground; // in the colour of the city's team
    InvasionSlotColumn own, foes;
    Ref<SceneObject> callToAction;
    Ref<Text> defenseTitleText, callToActionText;
    int mCurrentSlotIndex = -1;
};
