#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Image;
class Text;
class UITweenController;

// One place of the pin meter.
class PinMeterNotch : public Component {
    COMPONENT(PinMeterNotch, Component)
public:
    void Init(bool pinned, Color color);
    void ShowMatchCount(int matchCount, bool flipped); // for a second, or as long as the side is pinned
    void HideMatchCount();
    void UpdateMatchCountText(int count);
    bool IsMatchCountShown() const { return matchCountShown; }

    Ref<Image> notchImage;
    Ref<Text> matchCountText;
    Ref<UITweenController> showComboCountTween, hideComboCountTween, showPinStateActiveTween, hidePinStateActiveTween;
    bool pinned = false;

private:
    Routine ShowMatchCountRoutine(int matchCount, bool flipped);
    bool matchCountShown = false;
    RoutineHandle mShowMatchRot;
};
