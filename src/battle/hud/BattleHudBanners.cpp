#include "battle/hud/BattleHudControllerUI_R50.h"

#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/hud/BattleMessagesController.h"
#include "battle/hud/WinningConditionFXController_R46.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

// Without a tween the callback goes with it, and so calls.
static void Play(const Ref<UITweenController>& tween, Completion<> done, bool playSounds = true)
{
    if (tween) tween->PlayWithCallback([done] { done(); }, playSounds);
}

// ---- Turns

// It hides nothing that one wants to see: a pin takes place on the mat, and in a boss battle each turn begins with the words of boosts.
static void PlaceBanner(const Ref<UITweenController>& banner)
{
    constexpr float kOverTheLegs = -400, kAboveTheirWords = -300, kOverTheRopes = -200;
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    const bool isPin = battle && battle->Players.Any([](const Ptr<PlayerState>& one) { return one && one->pinned; });
    const float height = BattleConnectionManager_R50::IsBossBattleMode() ? kAboveTheirWords : isPin ? kOverTheRopes : kOverTheLegs;
    if (banner) banner->GetObject().GetRectTransform().SetAnchoredPosition({0, height});
}

void BattleHudControllerUI_R50::OnEntranceAnimDone() { ShowGameStartTween(nullptr); }

void BattleHudControllerUI_R50::ShowGameStartTween(Completion<> done)
{
    if (crowdLoopSound) {
        crowdLoopSound->loop = true;
        crowdLoopSound->Play();
    }
    Play(GameStartBannerTween, std::move(done));
}

void BattleHudControllerUI_R50::ShowPlayerTurnTween(Completion<> done, bool playSounds)
{
    WinningConditionFXController_R46::MakeRoom();
    PlaceBanner(PlayerTurnBannerShow);
    Play(PlayerTurnBannerShow, std::move(done), playSounds);
    PlayTween(PlayerAbilityTrayShow);
    if (BattleConnectionManager_R50::IsBossBattleMode()) Switch(abilityTray_Opponent, false);
}

void BattleHudControllerUI_R50::ShowOpponentTurnTween(Completion<> done)
{
    WinningConditionFXController_R46::MakeRoom();
    PlaceBanner(OpponentTurnBannerShow);
    Play(OpponentTurnBannerShow, std::move(done));
    PlayTween(OpponentAbilityTrayShow);
}

// ---- Pins and submissions

void BattleHudControllerUI_R50::ShowPinnedBannerTween(const Ptr<PlayerState>& attacker, Completion<> done)
{
    if (const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance())
        fight->SetAnimSequenceFinishCallback(std::move(done));
    TriggerPinnedSequence(attacker);
}

void BattleHudControllerUI_R50::TriggerPinnedSequence(const Ptr<PlayerState>& attacker) { StartRoutine(PinnedSequence(attacker)); }

void BattleHudControllerUI_R50::ShowSubmissionBannerTween(const Ptr<PlayerState>& attacker, Completion<> done)
{
    done();
    TriggerSubmissionSequence(attacker);
}

void BattleHudControllerUI_R50::ShowSubmissionBannerTween_R50(const Ptr<PlayerState>& attacker, Completion<> done)
{
    TriggerSubmissionSequence(attacker);
    done();
}

void BattleHudControllerUI_R50::TriggerSubmissionSequence(const Ptr<PlayerState>& attacker) { StartRoutine(SubmissionSequence(attacker)); }

// ---- One banner after the other

void BattleHudControllerUI_R50::ShowExtraTurnBanner(int playerIndex, int extraTurnCount)
{
    const Ref<BattleMessagesController> messages = BattleMessagesController::Instance();
    bannerQueue.Add({playerIndex, BannerType::ExtraTurn, messages ? messages->GetExtraTurnTween() : nullptr, extraTurnCount});
    UpdateBannerQueue();
}

void BattleHudControllerUI_R50::ShowWildCardBanner(int playerIndex)
{
    const Ref<BattleMessagesController> messages = BattleMessagesController::Instance();
    bannerQueue.Add({playerIndex, BannerType::WildCard, messages ? messages->GetWildCardTween() : nullptr, 0});
    UpdateBannerQueue();
}

void BattleHudControllerUI_R50::UpdateBannerQueue()
{
    if (bannerQueue.empty()) return;
    BannerQueueItem& first = bannerQueue.front();
    if (!first.played) {
        first.played = true;
        ShowBanner(first.bannerType, first.param);
    } else if (!first.tweenController || !first.tweenController->AnyTweenPlaying()) {
        bannerQueue.RemoveAt(0);
    }
}

void BattleHudControllerUI_R50::ShowBanner(BannerType type, int param)
{
    const Ref<BattleMessagesController> messages = BattleMessagesController::Instance();
    if (type == BannerType::WildCard) {
        if (messages) messages->PlayWildCard();
        return;
    }
    if (!messages) return;
    messages->PlayExtraTurn();
    const size_t playing = lkGame && !lkGame->Players.empty() && lkGame->currentPlayer == lkGame->Players[0] ? 0 : 1;
    const std::string text =
        param == 1 ? ZQXLocalization::Get("!!BATTLE_EXTRA_TURN") : ZQXLocalization::Fill("!!BATTLE_EXTRA_TURNS", param);
    for (size_t side = 0; side < messages->extraTurnLabels.size(); ++side)
        Write(messages->extraTurnLabels[side], side == playing ? text : "");
}

void BattleHudControllerUI_R50::ShowFxPlayerTurnEnded() { ShowFxWinningCondition(ZQXLocalization::Get("!!R55_PLAYER_TURN_ENDED")); }
