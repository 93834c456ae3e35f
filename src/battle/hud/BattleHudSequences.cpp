/*
 * Plays what the fight and the HUD show for a used move, a gem combo, a pin or submission and its
 * end, and the effects that befall a side. Battle steps come in with a completion that lets the
 * battle go on. Mostly it is handed to the fight controller before the animation is triggered, and
 * where there is nothing to show it runs at once. Moves go from a slot to the tile, then the
 * banner, then a routine of one frame. Damage boosts wait in a queue and follow one another. Flags
 * such as inAbilitySequence and isShowingDamageBoost carry the state between these calls.
 */
#include "battle/hud/BattleHudControllerUI_R50.h"

#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/hud/AbilityFillTileScript.h"
#include "battle/hud/AbilityHelp_R50.h"
#include "battle/hud/BattleMessagesController.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/StatusDisplayController.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/ConsumableData.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Animator.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/Random.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static constexpr int kMaxTier = 4;

// The fight has room for one callback. Without a fight it goes with this call, and so calls.
static void WhenFightIsDone(Completion<> done)
{
    if (const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance())
        fight->SetAnimSequenceFinishCallback(std::move(done));
}

// Wrestlers and camera get the same trigger, so that the picture follows a hold that involves both
// sides. Either may be absent without holding up the other.
static void TriggerAll(const std::string& trigger)
{
    if (const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance()) fight->ForceTriggerAllWrestlers(trigger);
    if (const Ref<WrestlerFightCamera> camera = WrestlerFightCamera::Instance()) camera->ForceCameraTrigger(trigger);
}

// ---- Using a move

void BattleHudControllerUI_R50::PlayerAIUseAbility(int slot, Completion<> done)
{
    // SelectedAbility takes the looked-up move even if it turns out unusable or null; the slot is
    // only kept for a move that can be used.
    const Ptr<AbilityState> move = lkGame ? lkGame->GetAbilityState(slot) : nullptr;
    SelectedAbility = move;
    if (!move || !move->CanBeUsed()) return done();
    // Has to be set before the sequence starts, since TriggerAbilitySequence gets no move and
    // looks it up again by this slot.
    mSelectedSlot = slot;
    const Ref<AbilityFillTileScript> tile = GetAbilityTile(move);
    if (!tile) return TriggerAbilitySequence(false, std::move(done));
    tile->UpdateSuppressionCountDown();
    // With a tile, its use animation comes first and the sequence starts from its callback;
    // without one the sequence has already started above.
    const Callback<> use = Bind(this, [done](BattleHudControllerUI_R50& self) { self.TriggerAbilitySequence(false, done); });
    tile->StartRoutine(tile->PlayUseAnimation(use, true));
}

void BattleHudControllerUI_R50::TriggerAbilitySequence(bool isconsumable, Completion<> done)
{
    if (!lkGame) return done();
    // Stays null when the consumable slot is empty. _TriggerAbilitySequence then ends the step at
    // once.
    Ptr<AbilityState> move;
    if (!isconsumable) move = lkGame->GetAbilityState(mSelectedSlot);
    else if (const auto consumable = ConsumableIn(mSelectedConsumableSlot)) move = consumable->abilityState;
    _TriggerAbilitySequence(move, isconsumable, std::move(done));
}

void BattleHudControllerUI_R50::_TriggerAbilitySequence(const Ptr<AbilityState>& ability, bool isconsumable, Completion<> done)
{
    if (!ability || !lkGame) return done();
    lkGame->OnStartAbilitySequence(ability);
    // Set before the banner, which reads this field to choose its text.
    isConsumable = isconsumable;
    if (!isconsumable) PlayAbilityBanner(ability->Item);
    // Handles of routines that have ended test as false. Dropping them here keeps the list from
    // growing with each move.
    abilityRoutines.RemoveIf([](const RoutineHandle& routine) { return !routine; });
    abilityRoutines.Add(StartRoutine(AbilitySequence(ability, std::move(done))));
}

void BattleHudControllerUI_R50::PlayAbilityBanner(const Ptr<AbilityItem>& ability)
{
    const Ref<BattleMessagesController> messages = BattleMessagesController::Instance();
    if (!ability || !ability->Form || !messages || !lkGame) return;
    // A form named "Slam" at level 3 gives "Slam", the localized level word and "3", with spaces
    // between.
    std::string text = ability->Form->Name() + " " + ZQXLocalization::Get("!!LV") + " " + NumberText(ability->AbilityLevel());
    if (isConsumable) {
        const auto consumable = ConsumableIn(mSelectedConsumableSlot);
        const Ptr<ConsumableData> row = consumable ? ConsumableDataManager::Instance().GetData(consumable->consumableId) : nullptr;
        // A consumable goes by the name of its currency. If its row or the currency isn't found,
        // the form's name and level stay.
        if (const Ptr<CurrencyData> currency = row ? row->ConsumableCurrency() : nullptr) text = currency->CurrencyName();
    }
    messages->SetPowerMoveText(text);
    messages->ShowBannerPowerMove(true);
}

// The step that has started the use is over after the first frame; the fight shows the move in a step of its own.
Routine BattleHudControllerUI_R50::AbilitySequence(Ptr<AbilityState> ability, Completion<> done)
{
    // This flag outlives the routine: AbilityAnimDoneCallback takes it down once the animation is
    // over.
    inAbilitySequence = true;
    animationAbility = nullptr;
    SelectedAbility = ability;
    // Asks the item itself, not the HUD's isConsumable. A consumable skips the use and the
    // suppression count here.
    if (ability->Item && !ability->Item->isConsumable) {
        ability->Use();
        ability->DeductLimitSuppression();
        if (const Ref<AbilityFillTileScript> tile = GetAbilityTile(ability)) {
            // Comes after DeductLimitSuppression, so that the tile counts from the new value.
            tile->UpdateSuppressionCountDown();
            tile->Use(ability->Owner == PlayerType::Opponent);
        }
    }
    co_await NextFrame();
    done();
}

void BattleHudControllerUI_R50::AbilityAnimDoneCallback()
{
    // Once the match is over the flags stay as they are and the actors are not cleaned up.
    if (!lkGame || lkGame->isMatchOver) return;
    if (const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance()) fight->CleanupMultiActorAnimations();
    playingAnimation = inAbilitySequence = isConsumable = false;
}

// ---- A blow by gems

void BattleHudControllerUI_R50::TriggerCombo(
    int numCombo, PlayerType attacker, Completion<> done, bool, bool, bool isDodgeGem, bool isCritical)
{
    const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance();
    // A combo that can't be shown still has to end its step, or the battle would wait for it. A
    // second one that arrives while this call is running ends here too.
    if (isPlayingCombo || numCombo < 0 || !fight || !lkGame || lkGame->Players.Count() < 2) return done();
    const HoldFlag playing(isPlayingCombo);
    if (isDodgeGem) {
        // Noted even if no dodge is shown, as happens just below when somebody is pinned or held
        // in a submission.
        lkGame->wasDodgeGem = true;
        if (lkGame->Players.Any([](const Ptr<PlayerState>& one) { return one->pinned || one->inSubmission; })) return done();
        fight->SetAnimSequenceFinishCallback(std::move(done));
        StartRoutine(ResetRingPositionThenDodge(attacker));
        return;
    }
    // Registered before the trigger, so that the fight already has it when the sequence ends.
    fight->SetAnimSequenceFinishCallback(std::move(done));
    lkGame->wasCritGem = isCritical;
    // Six matches give min(6, 4) = 4 and so "Combo_T04"; two give "Combo_T02". Until the tutorial
    // is completed the tier is 1 whatever the count.
    const int tier = NewbieModularFTUEController::IsModularFTUECompleted() ? std::min(numCombo, kMaxTier) : 1;
    fight->RegisterTierIndex(tier);
    // The tier is the index into the list. A tier beyond its end, or one with no variations, plays
    // variation 0.
    const int variations = tier < fight->ComboVariationCount.Count() ? fight->ComboVariationCount[size_t(tier)] : 0;
    const float variation = variations > 0 ? float(Random::Between(1, variations + 1)) : 0;
    // was5match overrides the trigger and passes -1 for the tier. The variation still comes from
    // the tier worked out above, and that tier is what the fight has registered.
    if (lkGame->was5match) TriggerWrestlerAnim("Combo_T05", attacker, variation, -1);
    else TriggerWrestlerAnim("Combo_T0" + NumberText(tier), attacker, variation, tier);
}

void BattleHudControllerUI_R50::PlayDodgeAnim(PlayerType attacker)
{
    TriggerWrestlerAnim("Dodge", attacker);
    if (const Ref<WrestlerFightCamera> camera = WrestlerFightCamera::Instance()) camera->SetDodgeTrigger();
}

// The dodge waits until the wrestlers are back in position. Without a fight there is nothing to
// wait for and it follows directly.
Routine BattleHudControllerUI_R50::ResetRingPositionThenDodge(PlayerType attacker)
{
    if (const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance()) co_await fight->ResetRingPosition();
    PlayDodgeAnim(attacker);
}

// ---- Pinned

// The side that is held down now has the turn. Its tray comes in with the banner; who can't get up any more is not called.
static void ShowTurnOfHeldSide(BattleHudControllerUI_R50& hud, PlayerType attacker)
{
    // The held side is the one that does not attack: with the opponent attacking, the user is held
    // and the user's tray comes in.
    const bool isUserHeld = attacker != PlayerType::User;
    const Ptr<PlayerState> held = LKGame_R50::InRing(isUserHeld ? PlayerType::User : PlayerType::Opponent);
    if (held && held->HPAndShield() < 1) PlayTween(isUserHeld ? hud.PlayerAbilityTrayShow : hud.OpponentAbilityTrayShow);
    else if (isUserHeld) hud.ShowPlayerTurnTween(nullptr);
    else hud.ShowOpponentTurnTween(nullptr);
}

// The attacker must not be null, as its type is read without a check. Banner and tray come one
// frame before the pin itself.
Routine BattleHudControllerUI_R50::PinnedSequence(Ptr<PlayerState> attacker)
{
    if (const Ref<BattleMessagesController> messages = BattleMessagesController::Instance()) messages->PlayPinned();
    ShowTurnOfHeldSide(*this, attacker->Type);
    co_await NextFrame();
    const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance();
    // With no variations the range would run from 1 down to 0; std::max makes it 1 to 1.
    if (fight) TriggerWrestlerAnim("Pin", attacker->Type, float(Random::Between(1, std::max(fight->PinVariationCount, 1))), -1);
}

// Unlike a pin, this triggers no wrestler animation, and the user's turn banner comes a second
// after the tray. The opponent gets no banner here.
Routine BattleHudControllerUI_R50::SubmissionSequence(Ptr<PlayerState> attacker)
{
    inSubmissionSequence = true;
    if (const Ref<BattleMessagesController> messages = BattleMessagesController::Instance()) messages->ShowSubmission();
    const bool isUserHeld = attacker->Type != PlayerType::User;
    PlayTween(isUserHeld ? PlayerAbilityTrayShow : OpponentAbilityTrayShow);
    co_await NextFrame();
    // The sequence flag is thus up for a single frame, and playingAnimation goes down with it.
    SubmissionAnimDoneCallback();
    if (!isUserHeld) co_return;
    co_await Seconds(1); // two bands at once would hide the hold
    // Asked only after the wait: within that second the match may have ended or the hold may have
    // been broken, and the banner would announce a turn that no longer stands.
    const bool isHeld = lkGame && !lkGame->isMatchOver && lkGame->currentPlayer && lkGame->currentPlayer->inSubmission;
    if (isHeld) PlayTween(PlayerTurnBannerShow);
}

void BattleHudControllerUI_R50::SubmissionAnimDoneCallback() { inSubmissionSequence = playingAnimation = false; }

// ---- Free again

static void SetTurnOf(PlayerType side)
{
    if (const Ref<LKGame_R50> battle = LKGame_R50::Instance())
        battle->SetGameState(side == PlayerType::User ? GameState::P1Turn : GameState::P2Turn);
}

void BattleHudControllerUI_R50::BreakPinned(PlayerType breakingWrestler, Completion<> done)
{
    if (isBreakingPin) return done();
    const HoldFlag breaking(isBreakingPin);
    // The turn changes before the completion is handed over. Without a fight the completion runs
    // right away, and whoever goes on from there must already find the new turn.
    SetTurnOf(breakingWrestler);
    WhenFightIsDone(std::move(done));
    if (const Ref<WrestlerFightCamera> camera = WrestlerFightCamera::Instance()) camera->ResetCameraPinEffect(true);
    TriggerWrestlerAnim("Pin_Break", -breakingWrestler);
    if (const Ref<BattleMessagesController> messages = BattleMessagesController::Instance()) messages->PlayPartnerSave();
    // The side's number is also its index in Teams, so the kickout is counted for the side that
    // broke free.
    if (lkGame && int(breakingWrestler) < lkGame->Teams.Count()) ++lkGame->Teams[size_t(breakingWrestler)].pinnedKickoutCount;
}

// In contrast to BreakPinned this leaves turn, camera effect and kickout count alone, and
// announces the new opponent instead of a save.
void BattleHudControllerUI_R50::BreakPinned_NewOpponent(PlayerType breakingWrestler, Completion<> done)
{
    WhenFightIsDone(std::move(done));
    TriggerWrestlerAnim("Pin_Break", -breakingWrestler);
    if (const Ref<BattleMessagesController> messages = BattleMessagesController::Instance()) messages->ShowNewOpponent();
}

void BattleHudControllerUI_R50::BreakSubmission_R50(std::optional<PlayerType> breakingWrestler, Completion<> done)
{
    // If no side is named, the turn goes to the opponent.
    SetTurnOf(breakingWrestler.value_or(PlayerType::Opponent));
    WhenFightIsDone(std::move(done));
    TriggerAll("Submission_Break");
    if (const Ref<BattleMessagesController> messages = BattleMessagesController::Instance()) messages->ShowSubmissionBreak();
    ShowSubmissionMessage(false);
}

// The variant that also changes the board but leaves the turn alone. Gems marked for the
// submission take the modifier that the freed player keeps for this, with its two parameters.
// Without a board or a player they stay as they are, while animation and messages still run.
void BattleHudControllerUI_R50::BreakSubmission(PlayerType breakingWrestler, Completion<> done)
{
    WhenFightIsDone(std::move(done));
    TriggerAll("Submission_Break");
    const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance();
    if (const Ptr<PlayerState> freed = lkGame ? lkGame->GetPlayer(breakingWrestler) : nullptr; board && freed)
        for (const Ref<PZGameBlockUI_R50>& gem : board->GetModifiedGems(GemModifier::Submission, -1))
            gem->SetGemModifier({.modifier = freed->submissionReplaceGemModifier,
                .param1 = freed->submissionReplaceGemModifierParam1,
                .param2 = freed->submissionReplaceGemModifierParam2,
                .owner = int(-breakingWrestler)});
    if (const Ref<BattleMessagesController> messages = BattleMessagesController::Instance()) messages->ShowSubmissionBreak();
    ShowSubmissionMessage(false);
}

// Sets the turn, but touches neither the gems nor the submission message; OnBreakSubmission
// switches off the latter.
void BattleHudControllerUI_R50::BreakSubmission_NewOpponent(PlayerType breakingWrestler, Completion<> done)
{
    SetTurnOf(breakingWrestler);
    WhenFightIsDone(std::move(done));
    TriggerAll("Submission_Break");
    if (const Ref<BattleMessagesController> messages = BattleMessagesController::Instance()) messages->ShowNewOpponent();
}

void BattleHudControllerUI_R50::OnBreakSubmission() { ShowSubmissionMessage(false); }

// The side makes no difference, because the trigger goes to all wrestlers. That is why the step at
// the end of this file can pass an empty one.
void BattleHudControllerUI_R50::TapSubmission_R50(std::optional<PlayerType>, Completion<> done)
{
    WhenFightIsDone(std::move(done));
    TriggerAll("Submission_Tap");
}

void BattleHudControllerUI_R50::PartnerSavePin(bool isUser, Completion<> done)
{
    WhenFightIsDone(std::move(done));
    // The battle starts this animation, so there is no trigger to the wrestlers from here as with
    // the breaks.
    if (lkGame) lkGame->TriggerPinSaveAnimationSequence(isUser);
    if (const Ref<BattleMessagesController> messages = BattleMessagesController::Instance()) messages->PlayPartnerSave();
}

void BattleHudControllerUI_R50::PartnerSaveSubmission(bool isUser, Completion<> done)
{
    // Callback, animation and banner are the same as for a pin; only the gems and the message
    // remain to be dealt with.
    PartnerSavePin(isUser, std::move(done));
    const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance();
    // Of the marked gems, those are freed whose modifier at index 1 (for the user) or 0 (for the
    // opponent) is the submission.
    if (board && lkGame && lkGame->currentPlayer)
        for (const Ref<PZGameBlockUI_R50>& gem : board->GetModifiedGems(GemModifier::Submission, -1))
            if (gem->GetGemModifier(isUser ? 1 : 0) == GemModifier::Submission) gem->RemoveSubmissionMod(*lkGame->currentPlayer);
    ShowSubmissionMessage(false);
}

// ---- What befalls a side

// The battle goes on while this one is still to be read.
void BattleHudControllerUI_R50::AbilityShowBleedEffect(const std::string& data, Completion<> done)
{
    // Fields 1, 50, 3, 1 show 3 turns left on side 1, with 50 and the flag passed on as they are.
    // With fewer than four fields nothing shows.
    const StepFields fields(data);
    const Ref<StatusDisplayController> display = StatusDisplayController::Instance();
    if (fields.Count() >= 4 && display)
        display->ShowBleedStatusR50({.turnsLeft = fields.Int(2)}, ToPlayerType(fields.Int(0)), fields.Int(1), fields.Flag(3), nullptr);
    done();
}

void BattleHudControllerUI_R50::AbilityShowRecurringEffect(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    const Ref<StatusDisplayController> display = StatusDisplayController::Instance();
    if (fields.Count() < 4 || !display) return done();
    // Here the display receives the completion, so the step lasts until the display calls it,
    // unlike bleeding.
    display->ShowRecurringStatusR50({fields.Text(1), fields.Int(2)}, ToPlayerType(fields.Int(0)), fields.Flag(3), std::move(done));
}

void BattleHudControllerUI_R50::AbilityShowDamageBoostEffect(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() < 5) return done();
    int acknowledgeNow = 0;
    // A sixth field that is a number decides alone: 1 ends the step now, another value makes it
    // wait for its announcement. With exactly five fields the connection's shouldSkipAnim decides.
    // A sixth field that is no number means waiting.
    const bool says = fields.Count() > 5 && TryParseNumber(fields.Text(5), acknowledgeNow);
    const bool skips = BattleConnectionManager_R50::HasInstance() && BattleConnectionManager_R50::Instance()->shouldSkipAnim;
    if (says ? acknowledgeNow == 1 : fields.Count() == 5 && skips) {
        done();
        // The step is already over, so the queue entry must not carry its completion and end it a
        // second time.
        done = nullptr;
    }
    // Before the push, so that only older announcements are dropped. Clearing also takes the flag
    // down, and the new one then starts at once.
    if (ShouldClearShowDamageQueue()) ClearShowDamageQueue();
    showDamageQueue.push_back({std::move(done), {GemType(fields.Int(1)), fields.Int(2), fields.Int(4)}, fields.Int(0), fields.Int(3)});
    // If one is showing, its callback will come to this entry by itself.
    if (!isShowingDamageBoost) ShowDamageBoostEffect();
}

void BattleHudControllerUI_R50::ShowDamageBoostEffect()
{
    const Ref<StatusDisplayController> display = StatusDisplayController::Instance();
    // Nobody may go on waiting for an announcement that can't be shown, so the waiting completions
    // run now.
    if (!display) ClearShowDamageQueue();
    isShowingDamageBoost = !showDamageQueue.empty();
    if (!isShowingDamageBoost) return;
    const ShowBoostQueueData next = std::move(showDamageQueue.front());
    showDamageQueue.pop_front();
    // Ends the step of the announcement just shown, then takes the next from the queue. If that
    // completion adds another boost, the flag is still up, so it is only queued and gets picked up
    // by the call that follows.
    const Callback<> showNext = Bind(this, [done = next.cb](BattleHudControllerUI_R50& self) {
        done();
        self.ShowDamageBoostEffect();
    });
    display->ShowDamageBoostStatusR50(next.info, ToPlayerType(next.playerIndex), next.stackCount, showNext);
}

// A boss battle that sends nothing but such announcements does not wait for the ones before.
bool BattleHudControllerUI_R50::ShouldClearShowDamageQueue() const
{
    const Ref<BattleEventManager> events = BattleEventManager::Instance();
    return !showDamageQueue.empty() && events && BattleConnectionManager_R50::IsBossBattleMode() && events->CurrentSteps().size() == 1;
}

void BattleHudControllerUI_R50::ClearShowDamageQueue()
{
    // The queue is emptied before the completions run. One that queues a new announcement then
    // doesn't disturb this loop.
    const auto waiting = std::exchange(showDamageQueue, {});
    for (const ShowBoostQueueData& one : waiting) one.cb();
    isShowingDamageBoost = false;
}

void BattleHudControllerUI_R50::AbilityAddDamageBoost(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    // Too few fields or nobody in the ring change nothing, but the step ends all the same.
    const Ptr<PlayerState> one = lkGame && fields.Count() >= 4 ? lkGame->GetPlayerInRing(fields.Int(0)) : nullptr;
    if (one) {
        if (const Ref<AbilityHelp_R50> help = abilityHelp()) help->ClearSelectedGridCells();
        one->AddDamageBoostR50(GemType(fields.Int(1)), fields.Int(2), fields.Int(3));
    }
    done();
}

// Ties the steps to their presenters. Those that take data and a completion fit as they are; the
// tap carries no data and needs a small wrapper.
static const StepPresenters s_steps({{Steps::ShowBleedEffect, &BattleHudControllerUI_R50::AbilityShowBleedEffect},
    {Steps::ShowRecurringEffect, &BattleHudControllerUI_R50::AbilityShowRecurringEffect},
    {Steps::ShowDamageBooseEffect, &BattleHudControllerUI_R50::AbilityShowDamageBoostEffect},
    {Steps::GenericSubmission_Tap, [](BattleHudControllerUI_R50& hud, Completion<> done) { hud.TapSubmission_R50({}, std::move(done)); }}});
