#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class Animator;
class Image;
class Sprite;
class Text;

// What a super-countdown gem carries: its number and a lock in the colour of its owner.
class SCGGemController : public Component {
    COMPONENT(SCGGemController, Component)
public:
    void SetSCGCountdownLabel(const std::string& text);
    void StartCountdownLabelAnim();
    void HideCountdownLabel();
    void SetOwner(int ownerIndex);

    Ref<Text> scgCountdownLabel;
    Ref<Image> scgLockIcon;
    Ptr<Sprite> scgLockIconSprite, scgLockIconOppSprite; // the user's, the opponent's
    Ref<Animator> scgLabelAnimator;
};
