#pragma once
#include "engine/scene/Component.h"

class Animator;
class AudioClip;
class Image;
class PlayerState;
class Text;
class UITweenController;

// One of the lines that divide a health bar.
class HealthBarNotch : public Component {
    COMPONENT(HealthBarNotch, Component)
public:
    void Init(bool notchInvisible, float fillAmount = 0);

    Ref<Image> notchImage;
};

// A sack of loot: on a health bar, and in the rows in which the display gathers them.
class HealthBarNotchIcon : public Component {
    COMPONENT(HealthBarNotchIcon, Component)
public:
    // With `launchFX` it stays hidden and sends a flight to the next free place of the row, once.
    void Init(bool iconVisible, bool greyIcon, bool maxVisible, bool launchFX, const Ptr<PlayerState>& owner, bool hideConnector);
    void Hide() { Init(false, false, false, false, owner, false); }
    bool IsBusy() const { return busyCounter > 0; }
    bool IsVisible() const;
    Transform& GetLootGemTransform() const;
    void TweenDoneCallback() { --busyCounter; }
    void LaunchAddFX();
    void LaunchVipAddFX();

    Ref<Image> iconImage;
    Ref<Image> connectorImage; // the line to the icon before
    Ref<Text> maxText;
    Ref<UITweenController> showTween, showMaxedTween;
    Ptr<AudioClip> LootIconSound;
    Ref<Animator> IconAnimator;
    Ref<SceneObject> fx_PMLoot_InTemplate, fx_PMLootVip_InTemplate, fx_PMLoot_OutTemplate;
    Ptr<PlayerState> owner; // whose loot it is

private:
    enum class State { Unset = -1, Hidden, Visible, Maxed };
    void Show(State before, bool launchFX, bool hideConnector);
    void Launch();
    void PlayCounted(const Ref<UITweenController>& tween);
    void SpawnBelow(const Ref<SceneObject>& effect);

    State shown = State::Unset;
    int busyCounter = 0;
    bool launchedFX = false;
};
