#include "battle/hud/AbilityPopupController.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "battle/BattleReports.h"
#include "battle/hud/AbilityFillTileScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/HudParts.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/ConsumableData.h"
#include "battle/rules/GemData.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "core/EngineExtensions.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/audio/AudioMixer.h"
#include "engine/core/Format.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/moves/MoveTileScript.h"
#include "superstars/rows/AbilityData.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static constexpr int kMaxMoves = 5;
static constexpr double kUseAnimation = 0.6; // seconds
static constexpr Color kNoMoveColor{0.5f, 0.5f, 0.5f, 1};

DESCRIBE(AbilityPopupController)
{
    TEMPLATE("Prefabs/battle_ability_popup");
    FIELDS(HideTween, MoveName, MoveDesc, MoveCost, MoveLevelText, MoveNameBackground, MoveNameBar, GemIcon, UseButton, CantUseGroup,
        NotReadyGroup, AbilityDisplayRoot, MoveTileTemplate, gaspSound, showSound, hideSound, clickSound, masterMixer)
    FIELD(CardSpawnPoints).Size(kMaxMoves);
    BUTTONS(OnClickUseButton, OnClickHide)
    OPERATIONS(SetMusicFilter, SetSFXFilter, PlayShowPopupSound, PlayHidePopupSound)
}

Ref<AbilityPopupController> AbilityPopupController::Instance()
{
    return UIManager::Instance() ? UIManager::Instance()->TryGetScreen<AbilityPopupController>() : nullptr;
}

static const StepPresenters s_steps({{Steps::UseAbilityInvalid, &AbilityPopupController::OnUseAbilityRefused}});

// ---- Opening

Routine AbilityPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    BackButtonManager::Listen(Bind(this, &AbilityPopupController::Hide));
    if (!TutorialController::IsInFirstSteps()) destroyOnPop = false;
    Populate(info ? info->TryGet<PlayerType>(playerType) : PlayerType::User);
    return UIScreen::PushRoutine(info);
}

void AbilityPopupController::ResetCardInfo()
{
    for (const Ref<Text>& label : {MoveName, MoveDesc, MoveCost, MoveLevelText}) Write(label, "");
    for (const Ref<SceneObject>& group : {UseButton, CantUseGroup, NotReadyGroup}) Switch(group, false);
    if (GemIcon) GemIcon->SetSprite(nullptr);
    if (const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance()) hud->mSelectedSlot = -1;
    for (const Ref<Image>& image : {MoveNameBackground, MoveNameBar})
        if (image) image->SetColor(kNoMoveColor);
}

bool AbilityPopupController::Populate(PlayerType side)
{
    usingAbility = false;
    SetSelectedTile(nullptr, true);
    tileScripts.clear();
    ResetCardInfo();
    if (const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance()) hud->AbilityPopupShowingPlayer = side;
    const Ptr<PlayerState> combatant = LKGame_R50::InRing(side);
    CurrentCards = combatant ? combatant->AbilitySet : List<Ptr<AbilityState>>();
    mTileObjects.resize(kMaxMoves);
    for (size_t slot = 0; slot < size_t(kMaxMoves); ++slot) {
        Ref<SceneObject>& card = mTileObjects[slot];
        const bool hasMove = slot < CurrentCards.size() && CurrentCards[slot] && CurrentCards[slot]->Item;
        if (hasMove && !card && slot < CardSpawnPoints.size() && CardSpawnPoints[slot])
            card = EngineExtensions::InstantiateAsChild(*CardSpawnPoints[slot], MoveTileTemplate);
        Switch(card, hasMove);
        Switch(At(CardSpawnPoints, int(slot)), hasMove); // the panel is as high as its cards
        const Ref<AbilityFillTileScript> tile = hasMove && card ? card->GetComponent<AbilityFillTileScript>() : nullptr;
        if (!tile) continue;
        tile->Init(CurrentCards[slot], int(slot), int(side), true, true);
        tile->ShowMoveLevel();
        tileScripts.Add(tile);
    }
    if (tileScripts.empty()) return false;
    Show(true);

    // The move that is nearest to being ready shows first.
    Ref<AbilityFillTileScript> nearest = tileScripts[0];
    float largest = 0;
    for (const Ref<AbilityFillTileScript>& tile : tileScripts) {
        const int size = tile->Ability->GetMaxFillAmount();
        const float share = size > 0 ? float(tile->Ability->CostFilled) / float(size) : 0;
        if (share <= largest) continue;
        largest = share;
        nearest = tile;
    }
    nearest->OnAbilityButtonPressed();
    return true;
}

// ---- The selected move

void AbilityPopupController::SetSelectedTile(const Ref<AbilityFillTileScript>& tile, bool animate)
{
    if (usingAbility) return;
    if (ZQXSoundPlayer::HasInstance()) ZQXSoundPlayer::Instance()->Play(clickSound);
    if (tile == selectedTile) return;
    if (selectedTile) selectedTile->Unselect(animate);
    selectedTile = tile;
    if (!tile) return;
    tile->Select(animate);
    HideToolTips();
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    const Ptr<PlayerState> combatant = hud ? LKGame_R50::InRing(hud->AbilityPopupShowingPlayer) : nullptr;
    if (!tile->CanBeUsed() && combatant && (combatant->pinned || combatant->inSubmission)) tile->ShowToolTip(true);
}

std::string AbilityPopupController::GreyoutFreezePinBarSentence(const std::string& text)
{
    List<std::string> sentences = Split(text, '.');
    if (sentences.size() < 3) return text;
    std::string& last = sentences[sentences.size() - 2];
    last = "<color=@dim>" + last + "</color>";
    return JoinTexts(sentences, ".");
}

static std::string Describe(const AbilityState& move, PlayerType side)
{
    AbilityItem& item = *move.Item;
    const Ptr<PlayerState> owner = LKGame_R50::InRing(move.Owner);
    if (!owner || !owner->Wrestler) return item.Form->Name();
    const std::optional<BuffList> buffs =
        BoostController::HasInstance() ? BoostController::Instance()->GetCurrentBuffsInBattle(side) : std::nullopt;
    return item.GetParsedPreviewDescriptionR15(buffs ? &*buffs : nullptr, *owner->Wrestler, true, int(move.Owner));
}

void AbilityPopupController::UpdateCardInfo(int slot)
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    if (slot < 0 || slot >= CurrentCards.Count() || !hud || !battle) return;
    const Ptr<AbilityState> move = CurrentCards[size_t(slot)];
    if (!move || !move->Item || !move->Item->Form) return;
    const AbilityData& row = *move->Item->Form;
    const PlayerType side = hud->AbilityPopupShowingPlayer;
    Write(MoveName, row.Name());
    Write(MoveLevelText, ZQXLocalization::Get("!!LV") + " " + NumberText(move->Item->AbilityLevel()));

    std::string text = Describe(*move, side);
    const bool isScored = BattleConnectionManager_R50::HasInstance() &&
                          BattleConnectionManager_R50::Instance()->battleType == BattleConnectionManager_R50::BattleType::Stipulation;
    if (isScored && MiscParams::Instance().DisableFreezePinMeter && row.FreezePinMeter()) text = GreyoutFreezePinBarSentence(text);
    Write(MoveDesc, text);
    const std::string cost = NumberText(move->GetLinkBasedCost());
    Write(MoveCost, Format("{0}: {1}/{2}", ZQXLocalization::Get("!!GEM_MOD_CHARGE"), move->CostFilled,
                        move->isSuppression ? "<color=red>" + cost + "</color>" : cost));

    const bool isHuman = LKGame_R50::IsHuman(side), isUsable = move->CanBeUsed();
    Switch(UseButton, isHuman && isUsable);
    Switch(NotReadyGroup, isHuman && !isUsable);
    Switch(CantUseGroup, isHuman && isUsable && battle->currentPlayer && !battle->currentPlayer->IsAbilityEligible(*move));
    for (const Ref<Image>& image : {MoveNameBackground, MoveNameBar})
        if (image) image->SetColor(row.GetGemColor());
    const Ptr<GemData> gem = GemDataManager::Instance().GetDataByGemType(row.CType());
    if (GemIcon && gem && SharedSpritesHolder::HasInstance())
        GemIcon->SetSprite(SharedSpritesHolder::Instance()->GetIconGemSprite(gem->BlockColor));
}

void AbilityPopupController::RefreshOverlayForAll()
{
    for (const Ref<MoveTileScript>& card : GetComponentsBelow<MoveTileScript>()) card->RefreshOverlay();
}

// ---- Using it

// Its whole charge goes even when there is nothing for it to work on.
void AbilityPopupController::OnClickUseButton()
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    const int slot = hud ? hud->mSelectedSlot : -1;
    const Ptr<AbilityState> move = slot >= 0 && slot < CurrentCards.Count() ? CurrentCards[size_t(slot)] : nullptr;
    const bool isReady = move && move->CanBeUsed() && move->Item && move->Item->Form;
    const ConsumableData::UsefulReason reason =
        isReady ? ConsumableData::JudgeMove(*move->Item->Form) : ConsumableData::UsefulReason::USEFUL;
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (reason == ConsumableData::UsefulReason::USEFUL || !popup || TutorialController::IsTeaching()) return UseMove();
    popup->ShowPrompt(ZQXLocalization::Get("!!USE_IN_VAIN"), ConsumableData::GetUsefulReasonLocString(reason),
        Bind(this, &AbilityPopupController::UseMove), nullptr, ZQXLocalization::Get("!!YES"), ZQXLocalization::Get("!!NO"));
}

void AbilityPopupController::UseMove()
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    if (usingAbility || IsBattleBusy() || !hud || !battle || !battle->currentPlayer) return;
    const int slot = hud->mSelectedSlot;
    const Ptr<AbilityState> move = slot >= 0 && slot < CurrentCards.Count() ? CurrentCards[size_t(slot)] : nullptr;
    if (!move || !move->CanBeUsed() || !battle->currentPlayer->IsAbilityEligible(*move)) return;
    usingAbility = true;
    // Known from now on: a move with targets asks for them before its meter is emptied.
    hud->SelectedAbility = battle->currentAbilityState = move;
    battle->currentAbilityOwner = battle->currentPlayer;
    hud->SendEventMessage(UserActions::UseAbility, Format("{0},{1}", int(battle->currentPlayer->Type), slot));
}

void AbilityPopupController::OnUseAbilityRefused(Completion<> done)
{
    usingAbility = false;
    done();
}

void AbilityPopupController::ClearAbilityMeter(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    const Ptr<PlayerState> combatant = fields.Count() >= 2 ? FindWhoKnows(fields.Int(0), fields.Text(1)) : nullptr;
    if (!combatant || !battle) return done();
    battle->currentAbilityOwner = combatant;
    battle->currentAbilityState = combatant->GetAbilityState(fields.Text(1));
    LKAnalyticsManager::AddBattlePlayerMovesUsed();
    StartRoutine(TriggerAbilityUseEffect_R50(battle->currentAbilityState, std::move(done)));
}

Routine AbilityPopupController::TriggerAbilityUseEffect_R50(Ptr<AbilityState> ability, Completion<> done)
{
    tileScripts.clear();
    if (const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance())
        hud->_TriggerAbilitySequence(ability, false, std::move(done)); // which also uses it
    return Leave();
}

Routine AbilityPopupController::Leave()
{
    co_await NextFrame();
    if (UIManager::Instance()) UIManager::Instance()->QueuePopToClearStack();
}

void AbilityPopupController::StepUseAbility(const std::string&, Completion<> done) { StartRoutine(IEPlayStepUseAbility(std::move(done))); }

Routine AbilityPopupController::IEPlayStepUseAbility(Completion<> done)
{
    if (!BattleConnectionManager_R50::HasInstance() || !BattleConnectionManager_R50::Instance()->shouldSkipAnim) {
        if (selectedTile) selectedTile->StartRoutine(selectedTile->PlayUseAnimation(nullptr, false));
        co_await Seconds(kUseAnimation);
    }
    mIsHideTweenDone = !HideTween;
    Show(false);
    done();
    // The meter's step takes it off the stack, unless it comes late.
    co_await Until([this] { return mIsHideTweenDone; });
    if (UIManager::Instance() && UIManager::Instance()->TopScreen().get() == this) StartRoutine(Leave());
}

// ---- Showing and hiding

void AbilityPopupController::Show(bool show)
{
    if (std::exchange(shown, show) == show) return;
    SetMusicFilter(show ? 5500 : 22000); // Hz: the battle sounds as if from another room
    SetSFXFilter(show ? 4500 : 16755);
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (show) {
        PlaySound(gaspSound);
        if (hud) hud->FadeOutWrestlerFight();
        return;
    }
    if (selectedTile && GetObject().IsActive()) selectedTile->Unselect(false);
    HideToolTips();
    if (hud) hud->FadeInWrestlerFight();
    if (HideTween) HideTween->PlayWithCallback(Bind(this, &AbilityPopupController::SetHideTweenDone));
}

// Each new turn asks for it, also when it is closed already: then it must not close the screen that lies on top now.
void AbilityPopupController::Hide()
{
    if (GetObject().IsActive()) CloseScreen();
    else Show(false);
}

void AbilityPopupController::OnClickHide()
{
    if (!TutorialController::IsTeaching() && !usingAbility) Hide();
}

void AbilityPopupController::CloseScreen()
{
    BackButtonManager::StopListening(Bind(this, &AbilityPopupController::Hide));
    Show(false);
    UIScreen::CloseScreen();
}

void AbilityPopupController::HideToolTips()
{
    for (const Ref<AbilityFillTileScript>& tile : tileScripts)
        if (tile) tile->ShowToolTip(false);
}

bool AbilityPopupController::AbilityDisplayOpen() const { return AbilityDisplayRoot && AbilityDisplayRoot->IsActiveItself(); }

Ref<SceneObject> AbilityPopupController::GetSpawnNodeAbility(const std::string& abilityId) const
{
    for (const Ref<AbilityFillTileScript>& tile : tileScripts)
        if (tile && tile->Ability && tile->Ability->Item && tile->Ability->Item->GetID() == abilityId) return &tile->GetObject();
    return nullptr;
}

void AbilityPopupController::SetMusicFilter(float frequency)
{
    if (masterMixer) masterMixer->SetFloat("musicLPF", frequency);
}
void AbilityPopupController::SetSFXFilter(float frequency)
{
    if (masterMixer) masterMixer->SetFloat("sfxLPF", frequency);
}
void AbilityPopupController::PlayShowPopupSound() { PlaySound(showSound); }
void AbilityPopupController::PlayHidePopupSound() { PlaySound(hideSound); }
