#include "battle/hud/BattleHudControllerUI_R50.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/GemData.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/EngineExtensions.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Format.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

// The first of the two in the ring for whom it is so, or none.
static Ptr<PlayerState> FindHeld(bool PlayerState::* isHeld)
{
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    if (!battle || battle->Players.Count() < 2) return nullptr;
    return battle->Players.Find([isHeld](const Ptr<PlayerState>& one) { return (*one).*isHeld; });
}

static void ShowGem(const Ref<Image>& image, GemType type)
{
    const Ptr<GemData> row = GemDataManager::Instance().GetDataByGemType(type);
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    if (const Ptr<Sprite> icon = row && sprites ? sprites->GetIconGemSprite(row->BlockColor) : nullptr; icon && image)
        image->SetSprite(icon);
}

// Without an override the combatant's own count shows, and is remembered as the one shown last.
static int ShownGemCount(BattleHudControllerUI_R50& hud, const PlayerState& held, int gemCountOverride)
{
    if (gemCountOverride != BattleHudControllerUI_R50::kNoGemCount) return gemCountOverride;
    return hud.displayPinnedGemCount = held.pinnedGemCount;
}

static bool IsShown(const Ref<Text>& label) { return label && label->GetObject().IsActive(); }

// ---- The indicators

void BattleHudControllerUI_R50::UpdatePinnedIcon(int gemCountOverride)
{
    if (!lkGame || !lkGame->currentPlayer) return;
    _UpdateSubmissionIcon(gemCountOverride);
    _UpdatePinnedIcon(gemCountOverride);
}

void BattleHudControllerUI_R50::_UpdateSubmissionIcon(int gemCountOverride)
{
    const Ptr<PlayerState> held = FindHeld(&PlayerState::inSubmission);
    const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance();
    if (!held || !board) return;
    const List<GemType> types = board->GetSubmissionGemTypes();
    ShowGem(submissionImage, types.size() == 1 ? types[0] : GemType::Rainbow);
    if (!submissionCounter) return;
    held->pinnedGemCount = board->GetModifiedGemCount(GemModifier::Submission, -1);
    submissionCounter->SetText(Format("X {0}", ShownGemCount(*this, *held, gemCountOverride)));
}

// With the one that runs, which is counted when it begins.
static std::string TurnsLeft(const PlayerState& held)
{
    const int turns = held.pinnedCounter + int(LKGame_R50::Instance()->currentPlayer.get() == &held);
    return ZQXLocalization::Fill(turns == 1 ? "!!BATTLE_TURN_LEFT" : "!!BATTLE_TURNS_LEFT", turns);
}

void BattleHudControllerUI_R50::_UpdatePinnedIcon(int gemCountOverride)
{
    if (!lkGame || lkGame->Players.Count() < 2) return;
    const Ptr<PlayerState> held = FindHeld(&PlayerState::pinned);
    if (TutorialController::HasInstance() && TutorialController::IsFTUEComplete())
        if (const Ref<BattleBoostMessageController_R50> messages = BattleBoostMessageController_R50::Instance())
            messages->ShowKickoutDmgStatus(held ? std::optional(held->Type) : std::nullopt);

    if (pinnedIcon) {
        if (held && held == lkGame->currentPlayer) {
            if (held->origPinnedCounter < 1) return;
            if (!std::exchange(pinnedIconActive, true)) Switch(pinnedIconInfo, held->HPAndShield() > 0);
            const bool leavesRoom = held == lkGame->Players[0] && held->HasDefensiveAbility(); // for the move's tile
            pinnedIcon->GetTransform().SetLocalPosition(origPinnedIconPosition + (leavesRoom ? pinnedIconDefensiveOffset : Vector3()));
        } else if (std::exchange(pinnedIconActive, false)) {
            HidePinnedIcon();
            DestroyPinnedDamageModifiers();
        }
    }
    if (!held) return;
    if (pinnedImage && pinnedImage->GetObject().IsActive()) ShowGem(pinnedImage, held->pinnedGemType);
    if (IsShown(pinnedCounter)) pinnedCounter->SetText(Format("X {0}", ShownGemCount(*this, *held, gemCountOverride)));
    if (IsShown(pinnedDamageLeft)) {
        const int count = ShownGemCount(*this, *held, gemCountOverride);
        PinMeterEvent::onPinningEvent(int(held->Type), count, held->origPinnedGemCount);
        pinnedDamageLeft->SetText(NumberText(count));
    }
    Write(turnCounter, TurnsLeft(*held));
}

void BattleHudControllerUI_R50::_UpdateLadderStateIcon(int gemCountOverride)
{
    if (!lkGame || lkGame->Players.Count() < 2) return;
    const Ptr<PlayerState> held = FindHeld(&PlayerState::pinned);
    if (pinnedIcon_Ladder) {
        const bool wasShown = pinnedIcon_Ladder->IsActive();
        if (!held) {
            if (wasShown) PlayTween(hideLadderStateTween);
            return;
        }
        pinnedIcon_Ladder->SetActive(true);
        if (!wasShown) {
            UpdateTurnCounterBig();
            PlayTween(showLadderStateTween);
        }
        const bool leavesRoom = held == lkGame->Players[0] && held->HasDefensiveAbility();
        pinnedIcon_Ladder->GetTransform().SetLocalPosition(
            origPinnedIconLadderPosition + (leavesRoom ? pinnedIconLadderDefensiveOffset : Vector3()));
    }
    if (!held) return;
    ShowGem(pinnedImage_Ladder, held->pinnedGemType);
    Write(pinnedCounter_Ladder, Format("X {0}", ShownGemCount(*this, *held, gemCountOverride)));
    Write(turnCounter_Ladder, TurnsLeft(*held));
}

// ---- The referee counts

void BattleHudControllerUI_R50::UpdateTurnCounterBig()
{
    if (!lkGame || lkGame->Players.Count() < 2) return;
    const Ptr<PlayerState> held = lkGame->Players.Find([](const Ptr<PlayerState>& one) { return one->pinned || one->inSubmission; });
    if (!held || held->origPinnedCounter < 1) return;
    const int left = held->pinnedCounter;
    if (FindHeld(&PlayerState::pinned) ? left < 0 : left < 1) return;

    const int count = 3 - left;
    bool isCounting = false;
    for (const Ref<Text>& label : TurnCounterBig) {
        if (!label) continue;
        isCounting = true;
        label->GetObject().SetActive(true);
        label->SetText(count > 0 ? NumberText(count) : "");
    }
    if (isCounting && count > 0 && count <= pinCountSounds.Count() && pinCountSounds[size_t(count - 1)]) {
        PlaySound(pinCountSounds[size_t(count - 1)]);
        if (const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance())
            fight->ForceTriggerAllWrestlers("Pin_Count_Action_Trigger");
        if (const Ref<WrestlerFightCamera> camera = WrestlerFightCamera::Instance()) camera->DoCameraPinEffect(count);
    }
    if (!PinCounterScaleTween) return;
    pinCounterTweenDone = false;
    // Dropped with a tween that cannot play, it calls all the same: the end of the match waits for it.
    const Completion<> done(Callback<>(Bind(this, &BattleHudControllerUI_R50::PinCounterScaleTweenDoneCallback)));
    PinCounterScaleTween->PlayWithCallback([done] { done(); });
}

void BattleHudControllerUI_R50::PinCounterScaleTweenDoneCallback() { pinCounterTweenDone = true; }

void BattleHudControllerUI_R50::ShowPinnedIcon()
{
    if (!showPinnedIconTween || std::exchange(mIsShowPinnedIcon, true)) return;
    UpdateTurnCounterBig();
    const Ptr<PlayerState> held = FindHeld(&PlayerState::pinned);
    const bool isUser = !held || held->Type == PlayerType::User;
    const char* const mayFree = held && held->HPAndShield() < 1 ? "!!BATTLE_PINNED_OUT" : "!!BATTLE_PINNED";
    Write(pinnedMessage, ZQXLocalization::Get(isUser ? mayFree : "!!BATTLE_PINNING"));
    if (hidePinnedIconTween) hidePinnedIconTween->End();
    showPinnedIconTween->Play();
    UpdatePinnedIcon(); // what was switched off until now
}

void BattleHudControllerUI_R50::HidePinnedIcon()
{
    if (hidePinnedIconTween && std::exchange(mIsShowPinnedIcon, false)) hidePinnedIconTween->Play();
}

void BattleHudControllerUI_R50::HidePinnedIconOver()
{
    if (hidePinnedIconTween_MatchOver && std::exchange(mIsShowPinnedIcon, false)) hidePinnedIconTween_MatchOver->Play();
}

void BattleHudControllerUI_R50::EndHidePinnedIconTween()
{
    if (!hidePinnedIconTween || !hidePinnedIconTween->AnyTweenPlaying()) return;
    hidePinnedIconTween->End();
    mIsShowPinnedIcon = false;
}

// ---- What makes it harder

void BattleHudControllerUI_R50::DestroyPinnedDamageModifiers()
{
    for (const Ref<SceneObject>& badge : stackedPinnedDamageObjects) DestroySoon(badge);
    stackedPinnedDamageObjects.clear();
}

void BattleHudControllerUI_R50::SpawnPinnedDamageModifier(const ValueMap& param)
{
    if (!pinnedDamageTemplate || !pinnedDamageModifierParent) return;
    const Ref<SceneObject> badge = EngineExtensions::InstantiateAsChild(pinnedDamageModifierParent, pinnedDamageTemplate);
    Write(badge->GetComponentBelow<Text>(), Format("+ {0} %", TFUtils::LoadInt(param, "val1", 0)));
    const auto used = ConsumableIn(mSelectedConsumableSlot);
    const Ref<Image> icon = badge->GetComponentBelow<Image>();
    if (icon && used && used->abilityState && used->abilityState->Item && used->abilityState->Item->Form)
        icon->SetSprite(ZQXResourceManager::LoadResource<Sprite>(used->abilityState->Item->Form->MoveCardIconTexture()));
    stackedPinnedDamageObjects.Add(badge);
}

// ---- Free again

void BattleHudControllerUI_R50::SetupRefereeKickoutImage(const Ptr<PlayerState>& combatant)
{
    if (refereeKickoutImage && combatant)
        refereeKickoutImage->SetSprite(combatant->pinnedCounter < 1 ? refereeKickoutSprite2 : refereeKickoutSprite1);
}

void BattleHudControllerUI_R50::DoKickout()
{
    if (lkGame) lkGame->ScheduleClearPinGemCount();
    const Ptr<PlayerState> held = FindHeld(&PlayerState::pinned); // not free before the next step
    SetupRefereeKickoutImage(held);
    Switch(refereeKickoutImage, bool(held)); // it goes by itself
    Switch(pinnedMessage, false);            // nobody counts any more
}

// ---- Submissions

// The indicator is the picture of a gem that holds somebody, without what makes it a gem.
void BattleHudControllerUI_R50::SetupSubmissionBlock()
{
    const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance();
    if (!submissionImage || !board || !board->gemTemplate) return;
    const Ref<PZGameBlockUI_R50> gem =
        EngineExtensions::InstantiateAsChild(Ref<SceneObject>(&submissionImage->GetObject()), board->gemTemplate);
    if (!gem) return;
    gem->ChangeGemType(GemType::Black, false);
    gem->GetTransform().SetLocalScale({1, 1, 1});
    gem->SaveScale();
    DestroySoon(submissionImage);
    submissionImage = gem->blockImage;
    gem->SetGemModifier({.modifier = GemModifier::Submission, .owner = 0});
    DestroySoon(gem->submissionModifier);
    gem->DestroyGemModifierFX();
    for (const Ref<AudioSource>& sound : gem->GetComponentsBelow<AudioSource>(Inactive::Include)) DestroySoon(sound);
    DestroySoon(gem);
}

void BattleHudControllerUI_R50::OnStartSubmission(Completion<> done)
{
    ShowSubmissionMessage(true);
    const Ptr<AbilityState> move = std::exchange(animationAbility, nullptr);
    const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance();
    if (!move || !move->Item || !move->Item->Form || !move->Item->Form->PlayAnimAfterScript() || !fight) return done();
    playingAnimation = true;
    fight->SetAnimSequenceFinishCallback(Callback<>(Bind(this, [done](BattleHudControllerUI_R50& self) {
        done();
        self.SubmissionAnimDoneCallback();
    })));
    TriggerWrestlerAnim(std::string(move->Item->Form->AnimTrigger()), move->Owner);
}

// Each turn begins with a call to hide it.
void BattleHudControllerUI_R50::ShowSubmissionMessage(bool show)
{
    if (!std::exchange(mIsShowSubmission, show) && !show) return;
    if (!BattleConnectionManager_R50::IsBossBattleMode()) PlayTween(show ? showSubmissionMessageTween : hideSubmissionMessageTween);
}
