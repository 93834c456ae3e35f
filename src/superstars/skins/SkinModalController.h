#pragma once
#include "engine/core/Enum.h"
#include "superstars/Forward.h"
#include "ui/popups/PopupContentScreen.h"

class Image;
class Text;

// About a look that the player does not own: how to get it. Pushed as "frontEnd_skin_modal" with the keys below.
class SkinModalController : public PopupContentScreen {
    COMPONENT(SkinModalController, PopupContentScreen)
public:
    ENUM_IN_CLASS(Mode, Unavailable = 0, Loot, Purchase)
    static constexpr char KEY_WRESTLER[] = "wrestler", KEY_SKIN_VISUAL[] = "skinVisual";
    // May be left out: texts, the mode, and the tile that acts when the player agrees.
    static constexpr char KEY_SKIN_DESC[] = "skinDesc", KEY_SKIN_CURRENCY_ICON[] = "skinCurrencyIcon", KEY_SKIN_COST[] = "skinCost",
                          KEY_MODE[] = "mode", KEY_SKIN_SELECT_TILE[] = "skinSelectTile";

    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void PlayShrinkFrameTween(); // makes room for the look that was just bought

    // Parts of the template
    Ref<Image> SkinIcon;
    Ref<Text> val_WrestlerName, val_WrestlerTagline, val_SkinDesc;

private:
    int skinIconLoadId = 0;
};
