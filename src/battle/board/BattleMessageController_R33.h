#pragma once
#include "engine/core/Completion.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Text;
class UITweenController;

ENUM(MessageType_R33, RowDestroy = 0, WildCard, Both, MultipleGemColor, Dominated, Match3, None)

// Cheers for what has broken: short banners one after another, and one that counts the gems of a whole cascade until the turn
// ends.
class BattleMessageController_R33 : public Component {
    COMPONENT(BattleMessageController_R33, Component)
public:
    // A round of matches. The same level twice counts once; below 0 there is none. Nobody waits for the banners.
    void PlayTextFX(int messageType, int brokenGems, bool isCascade, int cascadeLevel, Completion<> done);
    void EndTextFX();           // the counting one goes
    void ForceEndTextEffect();  // the gems have fallen
    void ResetStateOnEndTurn(); // nothing is counted any more
    static std::string GetMessageText(MessageType_R33 type);

    MessageType_R33 mCurrentMessageType = MessageType_R33::None;
    int mCascadeLevel = -1;
    int mTotalBrokenGem = 0;

    using Tween = Ref<UITweenController>;
    Tween mWildCardTween_Show, mWildCardTween_Hide, mRowDestroy_Show, mRowDestroy_Hide;
    Tween mWildCardAndRowDestroyTween_Show, mWildCardAndRowDestroyTween_Hide;
    Tween mComboTween_Show, mComboTween_Small_Font_Show, mComboTween_Show_None_Anim, mComboTween_Small_Font_Show_None_Anim;
    Tween mComboTween_Hide, mComboTween_TextTransition;
    Ref<Text> txtComboTop, txtComboBottom, txtComboBottomVal;
    Tween mDestroyUsingAbilityTween_Show, mDestroyUsingAbilityTween_Hide;
    Ref<Text> txtDestroyUsingAbilityBottom;
    Tween mDominatedLootBoxTween_Show, mDominatedLootBoxTween_Hide;

private:
    struct MessageTween_R33 {
        Tween show, hide, textTransition;
        Ref<Text> label; // of a banner with one text
        std::string text;
        int comboGems = 0; // of the counting one
    };
    void ShowFirstTime(MessageType_R33 type);
    void ShowComboBanner(MessageType_R33 type);
    void UpdateComboBanner(MessageType_R33 type);
    MessageTween_R33 MakeCombo(MessageType_R33 type) const;
    void Queue(MessageTween_R33 banner);
    void Show(const MessageTween_R33& banner);
    Routine Play();
    Routine WriteLater(MessageTween_R33 banner);
    void Write(const MessageTween_R33& banner);
    Routine EndUnlessItGoesOn();

    List<MessageTween_R33> tween_R33Queue;
    RoutineHandle mPlayTextEffect;
    bool mShowCascadeFirstTime = false; // the counting one is up
};
