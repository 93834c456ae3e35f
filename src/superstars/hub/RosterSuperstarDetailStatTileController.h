#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Image;
class Sprite;
class UITweenController;
class ZQXText;

// One stat of a superstar: what it is, what the next step would add, and a count-up when it has grown.
class RosterSuperstarDetailStatTileController : public Component {
    COMPONENT(RosterSuperstarDetailStatTileController, Component)
public:
    // What a tile shows besides its number. Without `onInfo` it has no info button.
    struct Look {
        Ptr<Sprite> icon;
        std::string title;
        bool isPercentage = false;
        Callback<> onInfo;
    };

    void Populate(Look look, int shown, int delta);
    void SetValue(int shown, int delta, bool useAnimColor = false);
    // Counts from one value to another, then pulses. A tile that stands so high on the screen that nobody sees it does not.
    void AnimateOriginalValue(
        Look look, int from, int to, Callback<> done, float duration, const Ref<RosterSuperstarDetailStatTileController>& positionCheck);
    void Populate_HSF_StatTile(int shown, int delta); // the number of filled stars
    void HSF_AnimateOriginalValue(int from, int delta, float duration);
    bool IsCounting() const { return bool(animateValueRoutine); } // false as soon as it is switched off
    void PlayArrowTween(int shown, int delta);
    void SwapPivot(const Ref<Transform>& part); // between the left side and the right one

    void SetOnInfoClick(Callback<> onClick);
    const Callback<>& onInfoClick() const { return _OnInfoClick; }
    const Ref<SceneObject>& InfoButton() const { return infoButton; }
    void OnClickInfo();

    void OnCreated() override;

    Ref<Image> icon;
    Ref<ZQXText> title, value;
    Color deltaValueColor;                          // of what the next step adds
    float animValueHueMin = 0, animValueHueMax = 1; // of the number while it counts
    float outOfSight = 6;                           // height in the world from which the tile has been scrolled away
    Ref<SceneObject> infoButton;
    Ref<SceneObject> ObjEffect; // while the figure counts up
    Ref<UITweenController> pulseGreenTween, shootArrowsTween;

private:
    Routine CountUp(int from, int to, Callback<> done, float duration, Ref<RosterSuperstarDetailStatTileController> positionCheck);
    void Start(int from, int to, Callback<> done, float duration, const Ref<RosterSuperstarDetailStatTileController>& positionCheck);

    std::string deltaValueColorHex, animValueColorHex; // "#RRGGBB"
    bool isPercentage = false;
    RoutineHandle animateValueRoutine;
    Callback<> _OnInfoClick;
};
