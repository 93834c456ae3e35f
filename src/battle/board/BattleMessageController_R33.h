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
    void EndTextFX(); // the counting one goes
    void ForceEnd();  // the gems have fallen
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
    struct Banner {
        Tween show, hide, textTransition;
        Ref<Text> label; // of a banner with one text
        std::string text;
        int comboGems = 0; // of the counting one
    };
    void ShowFirstTime(MessageType_R33 type);
    void ShowCombo(MessageType_R33 type, bool isUpdate);
    void Queue(Banner banner);
    void Show(const Banner& banner);
    Routine Play();
    Routine WriteLater(Banner banner);
    void Write(const Banner& banner);
    Routine EndUnlessItGoesOn();

    List<Banner> m_queue;
    RoutineHandle m_play;
    bool m_showsCombo = false;
};
