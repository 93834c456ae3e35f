#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "items/belts/RuneData.h"

class RuneItem_R39;
class Text;
class UITweenController;

// The light behind a secondary effect that has come or grown. Halfway its new strength is shown.
class R41_SecondaryEffectAnimation : public Component {
    COMPONENT(R41_SecondaryEffectAnimation, Component)
public:
    void ShowAnim(Callback<> showsValue);
    void ShowBarActive();
    void Reset();

    Ref<SceneObject> barActive;
    Ref<UITweenController> textAnim;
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

    Ref<Text> mEffectDescLbl, mEffectValueLbl, mNextEffectValueLbl, mMaxValueLbl;
    Ref<UITweenController> mTweenEffectUpgraded, mTweenUnlockNewEffect;
    Ref<R41_SecondaryEffectAnimation> secondaryEffectAnimation;

private:
    std::string GetEffectDescription(int timesRaised) const;
    void ShowPrimaryValue(bool isRaised);
    void UpdateSecondaryEffectValue(bool isRaised);
    void PlayEffectUpgraded();
    void PlayEffectUnlockedNewSecEffect();

    Ptr<RuneItem_R39> mRuneItem;
    Ptr<BuffRuneEffectData> buffRuneEffectData;
    std::optional<SecondEffectData> secondEffectData; // that it shows
};
