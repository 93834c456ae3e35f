#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class BeltSlot_R39;
class CanvasGroup;
class Image;
class RuneTileScript_R39;

// One place of a belt, with the rune that sits there.
class BeltSlotTileController_R39 : public Component {
    COMPONENT(BeltSlotTileController_R39, Component)
public:
    using TapCallback = Callback<Ref<BeltSlotTileController_R39>>;
    void Populate(const Ptr<BeltSlot_R39>& slot, bool isMarked, TapCallback onTap); // without a callback it cannot be tapped
    void Populate(const Ptr<BeltSlot_R39>& slot, TapCallback onTap) { Populate(slot, false, std::move(onTap)); }
    void UpdateUi();
    void DisableTapAction(bool disabled); // taps then go to what is behind it
    void SetSelectedStatus(bool selected);
    void OnTapBeltSlot();
    const Ptr<BeltSlot_R39>& SlotData() const { return mSlotData; }

    // Parts of the template
    Ref<SceneObject> lockGroup, overlayGroup, runeItemGroup, selectedObj, m_BadgeGO;
    Ref<Image> slotShape;
    Ref<RuneTileScript_R39> runeTileScript;
    Ref<CanvasGroup> canvasGroup;
    Color skillRuneEnableColor{1, 1, 1, 1}, skillRuneDisableColor{0.5f, 0.5f, 0.5f, 1};

private:
    Ptr<BeltSlot_R39> mSlotData;
    TapCallback tapCallback;
};
