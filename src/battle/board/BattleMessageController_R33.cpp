#include "battle/board/BattleMessageController_R33.h"

#include "battle/board/PZGameUI_R50.h"
#include "core/ZQXLocalization.h"
#include "core/ZQXRandom.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(BattleMessageController_R33)
{
    FIELDS(mWildCardTween_Show, mWildCardTween_Hide, mRowDestroy_Show, mRowDestroy_Hide)
    FIELDS(mWildCardAndRowDestroyTween_Show, mWildCardAndRowDestroyTween_Hide)
    FIELDS(mComboTween_Show, mComboTween_Small_Font_Show, mComboTween_Show_None_Anim, mComboTween_Small_Font_Show_None_Anim)
    FIELDS(mComboTween_Hide, mComboTween_TextTransition, txtComboTop, txtComboBottom, txtComboBottomVal)
    FIELDS(mDestroyUsingAbilityTween_Show, mDestroyUsingAbilityTween_Hide, txtDestroyUsingAbilityBottom)
    FIELDS(mDominatedLootBoxTween_Show, mDominatedLootBoxTween_Hide)
}

void BattleMessageController_R33::PlayTextFX(int messageType, int brokenGems, bool isCascade, int cascadeLevel, Completion<> done)
{
    const auto type = MessageType_R33(messageType);
    if (cascadeLevel < 0 || cascadeLevel != mCascadeLevel) {
        mCascadeLevel = cascadeLevel;
        mTotalBrokenGem += brokenGems;
        if (!isCascade) ShowFirstTime(type);
        else if (std::exchange(mShowCascadeFirstTime, true)) UpdateComboBanner(type);
        else ShowComboBanner(type);
        mCurrentMessageType = type;
    }
    done();
}

std::string BattleMessageController_R33::GetMessageText(MessageType_R33 type)
{
    static constexpr const char* breakTextFlavs[] = {"!!R33_GEM_BREAK_TEXT_FLAV_1", "!!R33_GEM_BREAK_TEXT_FLAV_2",
        "!!R33_GEM_BREAK_TEXT_FLAV_3", "!!R33_GEM_BREAK_TEXT_FLAV_4", "!!R33_GEM_BREAK_TEXT_FLAV_5"};
    switch (type) {
    case MessageType_R33::RowDestroy: return ZQXLocalization::Get("!!R33_GEM_BREAK_TEXT_ROW_DEST");
    case MessageType_R33::WildCard: return ZQXLocalization::Get("!!R33_GEM_BREAK_TEXT_WILD_CARD");
    case MessageType_R33::Both: return ZQXLocalization::Get("!!R33_GEM_BREAK_TEXT_ROW_DEST_WILD_CARD");
    case MessageType_R33::MultipleGemColor:
    case MessageType_R33::Match3: return ZQXLocalization::Get(breakTextFlavs[ZQXRandom::GetRandomIndex(int(std::size(breakTextFlavs)))]);
    default: return {};
    }
}

// ---- Which banner

void BattleMessageController_R33::ShowFirstTime(MessageType_R33 type)
{
    switch (type) {
    case MessageType_R33::RowDestroy: return Queue({.show = mRowDestroy_Show, .hide = mRowDestroy_Hide});
    case MessageType_R33::WildCard: return Queue({.show = mWildCardTween_Show, .hide = mWildCardTween_Hide});
    case MessageType_R33::Both: return Queue({.show = mWildCardAndRowDestroyTween_Show, .hide = mWildCardAndRowDestroyTween_Hide});
    case MessageType_R33::Dominated: return Queue({.show = mDominatedLootBoxTween_Show, .hide = mDominatedLootBoxTween_Hide});
    case MessageType_R33::MultipleGemColor:
        return Queue({.show = mDestroyUsingAbilityTween_Show,
            .hide = mDestroyUsingAbilityTween_Hide,
            .label = txtDestroyUsingAbilityBottom,
            .text = GetMessageText(type)});
    default: return;
    }
}

BattleMessageController_R33::MessageTween_R33 BattleMessageController_R33::MakeCombo(MessageType_R33 type) const
{
    return {.label = txtComboBottom, .text = GetMessageText(type), .comboGems = mTotalBrokenGem};
}

// Both messages at once need smaller letters.
void BattleMessageController_R33::ShowComboBanner(MessageType_R33 type)
{
    MessageTween_R33 banner = MakeCombo(type);
    banner.show = type == MessageType_R33::Both ? mComboTween_Small_Font_Show : mComboTween_Show;
    Queue(std::move(banner));
}

void BattleMessageController_R33::UpdateComboBanner(MessageType_R33 type)
{
    MessageTween_R33 banner = MakeCombo(type);
    banner.show = type == MessageType_R33::Both ? mComboTween_Small_Font_Show_None_Anim : mComboTween_Show_None_Anim;
    banner.textTransition = mComboTween_TextTransition;
    Queue(std::move(banner));
}

void BattleMessageController_R33::EndTextFX()
{
    if (std::exchange(mShowCascadeFirstTime, false)) Queue({.hide = mComboTween_Hide});
}

void BattleMessageController_R33::ResetStateOnEndTurn()
{
    mCascadeLevel = -1;
    mTotalBrokenGem = 0;
}

void BattleMessageController_R33::ForceEndTextEffect()
{
    if (!GetObject().IsActive()) return ResetStateOnEndTurn();
    mCascadeLevel = -1;
    StartRoutine(EndUnlessItGoesOn());
}

// After every fall of gems; another match may follow it in the same turn.
Routine BattleMessageController_R33::EndUnlessItGoesOn()
{
    co_await Seconds(0.8);
    if (mCascadeLevel != -1) co_return;
    ResetStateOnEndTurn();
    co_await Until([this] { return !mPlayTextEffect; }); // each banner has its second
    if (mCascadeLevel == -1 && std::exchange(mShowCascadeFirstTime, false)) PlayTween(mComboTween_Hide);
}

// ---- One after another

void BattleMessageController_R33::Queue(MessageTween_R33 banner)
{
    tween_R33Queue.Add(std::move(banner));
    if (!mPlayTextEffect && GetObject().IsActive()) mPlayTextEffect = StartRoutine(Play());
}

Routine BattleMessageController_R33::Play()
{
    bool staysUp = false;
    while (!tween_R33Queue.empty()) {
        const MessageTween_R33 banner = tween_R33Queue.front();
        tween_R33Queue.RemoveAt(0);
        Show(banner);
        co_await Seconds(1);
        PlayTween(banner.hide);
        staysUp = !banner.hide;
    }
    co_await NextFrame();
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    if (!staysUp || !mShowCascadeFirstTime || !puzzle || !puzzle->IsReady()) co_return;
    mShowCascadeFirstTime = false; // the turn ended while it was shown
    PlayTween(mComboTween_Hide);
}

void BattleMessageController_R33::Show(const MessageTween_R33& banner)
{
    PlayTween(banner.textTransition);
    if (banner.textTransition) StartRoutine(WriteLater(banner));
    else Write(banner);
    PlayTween(banner.show);
}

// In the middle of the transition.
Routine BattleMessageController_R33::WriteLater(MessageTween_R33 banner)
{
    co_await Seconds(0.15);
    Write(banner);
}

void BattleMessageController_R33::Write(const MessageTween_R33& banner)
{
    if (banner.comboGems > 0) {
        ::Write(txtComboTop, ZQXLocalization::Get("!!R33_GEM_BREAK_TEXT_COMBO"));
        ::Write(txtComboBottomVal, "X " + Grouped(banner.comboGems));
    }
    ::Write(banner.label, banner.text);
}
