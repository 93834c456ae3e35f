#pragma once
#include "engine/animation/Curve.h"
#include "engine/core/Completion.h"
#include "ui/stack/UIScreen.h"

class Button;
class ConsumableTileScript;
class Image;
class Text;

// The consumables of a battle, of which the player uses one. "battle_consumable_use".
class ConsumablesUseController : public UIScreen {
    COMPONENT(ConsumablesUseController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void CloseScreen() override;
    void Populate();
    void UpdateSelectedDescription();
    void RefreshAllIconStatus();
    void OnClickUse();
    void OnClickCantUse() { OnClickUse(); } // tells why not
    Routine PlayUseAnimation(int slot, Completion<> done);

    List<Ref<SceneObject>> consumTileParents;
    Ref<SceneObject> consumTileTemplate;
    Ref<Button> useButton, cantUseButton; // a template may leave out the second
    Ref<Text> Description, Name, Quantity;
    Ref<Image> GemIcon;
    Ref<SceneObject> WarningIcon;
    float totalRotation = 180; // degrees that the tile turns about its goal
    float totalTime = 5;       // seconds of its flight
    Curve useTileCurve;

private:
    void ResetDescription();
    void LoadGemSprites();

    Ref<ConsumableTileScript> mConsumableTiles[3];
};
