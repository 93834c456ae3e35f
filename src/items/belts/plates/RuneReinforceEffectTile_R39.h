#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "items/belts/plates/RuneData.h"

class RuneItem_R39;
class Text;
class UITweenController;

// The light behind a secondary effect that has come or grown. Halfway its new strength is shown.
class R41_SecondaryEffectAnimation : public Component {
    COMPONENT(R41_SecondaryEffectAnimation, Component)
public:
    void ShowAnim();
    void ShowBarActive();
    void Reset();

    Ref<SceneObject> barActive;
    Ref<UITweenController> textAnim;
};

class RuneReinforceEffectTile_R39;

// What that light calls halfway.
class R41_SecondaryTextAnimation : public Component {
    COMPONENT(R41_SecondaryTextAnimation, Component)
public:
    void UpdateEffectValue();
    Ref<RuneReinforceEffectTile_R39> effectTile;
};

// One effect of a rune that is being polished: what it does now, at the next level, and at most.
class RuneReinforceEffectTile_R39 : public Component {
    COMPONENT(RuneReinforceEffectTile_R39, Component)
public:
    void PopulatePrimaryEffect(const Ptr<RuneItem_R39>& rune, bool isRaised);
    void PopulateSecondaryEffect(const SecondEffectData& effect, bool isRaised);
    void PopulateMilestoneInfo(int level); // that will bring one more
    void Clear();                          // for another rune
    void ResetTextEffectColor();
    void UpdateSecondaryEffectValue() { ShowSecondaryValue(/*isRaised=*/true); }
    void PlayEffectUpgraded();
    void PlayEffectUnlockedNewSecEffect();
    std::string GetEffectDescription(int timesRaised) const;
    std::string GetMaxValueString(float value) const;
    bool IsMax() const;

    Ref<Text> mEffectDescLbl, mEffectValueLbl, mNextEffectValueLbl, mMaxValueLbl;
    Ref<UITweenController> mTweenEffectUpgraded, mTweenUnlockNewEffect;
    Ref<R41_SecondaryEffectAnimation> secondaryEffectAnimation;

private:
    void ShowPrimaryValue(bool isRaised);
    Routine ShowRaisedValueSoon();
    void ShowSecondaryValue(bool isRaised);

    Ptr<RuneItem_R39> mRuneItem;
    Ptr<BuffRuneEffectData> buffRuneEffectData;
    std::optional<SecondEffectData> secondEffectData; // that it shows
};
