/*
 * Sets up the HUD for special kinds of match and runs the clock of a timed battle. The update
 * methods switch a panel on or off by the type of match and fill it only when it is on, so they
 * can be called again as the battle changes. The clock starts with a step that brings the end
 * time; from it two alarms are set that bring the timer back later. ShowTime does the showing for
 * the start and for both alarms.
 */
#include "battle/hud/BattleHudControllerUI_R50.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/StipulationInMatchOverlayScript_r49.h"
#include "battle/rules/BattleScoreManager.h"
#include "battle/rules/GemData.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/Book_R46.h"
#include "campaign/Chapter_R46.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/QuestData.h"
#include "core/EngineExtensions.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Animator.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/hubs/EventsTimer.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/CountDownTimerWithAction.h"
#include "ui/tweens/TweenColor.h"
#include "ui/tweens/UITweenController.h"

static constexpr double kShown = 5;  // seconds that the battle's time shows
static constexpr int kLastCall = 30; // and from when to the end
// Local heights of the timer: it sits 50 lower when one of the rules icons is active above it.
static constexpr float kBelowRules = -100, kBelowTop = -50;

// ---- One panel for each special kind of match

void BattleHudControllerUI_R50::UpdateIronManHUD()
{
    const bool isOn = LKGame_R50::GetSpecialMatchType() == SpecialMatchType::IronMan;
    // Switched before the return, so that the panel also goes away in other kinds of match. The
    // panels below do the same.
    Switch(ironManHUD, isOn);
    if (!isOn) return;
    for (size_t i = 0; i < ironManScores.size() && i < 2; ++i) Write(ironManScores[i], "Show Iron Man Score");
    Write(ironManTurnCounter, "Show Iron Man Turn Counter");
}

void BattleHudControllerUI_R50::UpdateCageMatchHUD()
{
    const bool isOn = LKGame_R50::GetSpecialMatchType() == SpecialMatchType::CageMatch;
    Switch(cageMatchHUD, isOn);
    if (!isOn) return;
    for (const Ref<Text>& label : cageMatchStateLabels) {
        if (!label) continue;
        // A label may be hidden by its component or by its object, so both are switched on.
        label->SetComponentEnabled(true);
        Switch(label, true);
        label->SetText("string cage match");
    }
}

void BattleHudControllerUI_R50::UpdateIQuitMatchHUD()
{
    Switch(iQuitMatchHUD, LKGame_R50::GetSpecialMatchType() == SpecialMatchType::IQuit);
}

void BattleHudControllerUI_R50::UpdateHardcoreMatchHUD()
{
    const bool isOn = LKGame_R50::GetSpecialMatchType() == SpecialMatchType::Hardcore;
    Switch(hardcoreMatchHUD, isOn);
    if (!isOn || !hardcoreWeaponIcon || !lkGame) return;
    const Ptr<GemData> gem = GemDataManager::Instance().GetDataByGemType(lkGame->hardcoreWeaponGemType);
    Ptr<Sprite> weapon = gem ? ZQXResourceManager::LoadResource<Sprite>(gem->TexturePath_Hardcore) : nullptr;
    if (!weapon && SharedSpritesHolder::HasInstance())
        weapon = SharedSpritesHolder::Instance()->GetGemSprite(lkGame->hardcoreWeaponGemType); // nobody has drawn one
    hardcoreWeaponIcon->SetSprite(weapon);
}

void BattleHudControllerUI_R50::UpdateGauntletHUD()
{
    const bool isOn = LKGame_R50::GetSpecialMatchType() == SpecialMatchType::Gauntlet;
    Switch(gauntletHUD, isOn);
    if (!isOn || !lkGame) return;
    const int count = lkGame->GetOpponentWrestlerCount();
    // With 3 opponents and 5 tiles, tiles 0 to 2 show and 3 and 4 are hidden.
    for (int i = 0; i < gauntletOpponentTiles.Count(); ++i) Switch(gauntletOpponentTiles[size_t(i)], i < count);
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    for (int i = 0; i < gauntletPortraits.Count() && i < count; ++i) {
        const Ref<Image>& image = gauntletPortraits[size_t(i)];
        // Opponents are counted from 0 here but from 1 among the players, so portrait 0 belongs to
        // player 1.
        const Ptr<PlayerState> foe = lkGame->GetPlayer(i + 1);
        if (!image) continue;
        // Opponents still to come stay unknown: with the current index at 1, portraits 0 and 1
        // show their wrestlers and 2 the placeholder. A known wrestler without a shared sprite has
        // the portrait loaded on demand.
        if (i > lkGame->currentOpponentIndex || !foe || !foe->Wrestler) image->SetSprite(gauntletUnknownPortraitSprite);
        else if (const Ptr<Sprite> portrait = sprites ? sprites->GetWrestlerPortrait(*foe->Wrestler) : nullptr) image->SetSprite(portrait);
        else ZQXResourceManager::LoadOnDemandLooseTextureToImage(foe->Wrestler->Form->PortraitTextureODL(), image);
    }
    // Against the first opponent this is -1, which PlayAt ignores. Only the opponent just before
    // the current one gets the tween.
    ShowDefeatedGauntletPortrait(lkGame->currentOpponentIndex - 1);
    ShowActiveGauntletPortrait(lkGame->currentOpponentIndex);
}

static void PlayAt(const List<Ref<UITweenController>>& tweens, int index)
{
    if (index >= 0 && index < tweens.Count()) PlayTween(tweens[size_t(index)]);
}
void BattleHudControllerUI_R50::ShowActiveGauntletPortrait(int opponentIndex) { PlayAt(gauntletActiveTweens, opponentIndex); }
void BattleHudControllerUI_R50::ShowDefeatedGauntletPortrait(int opponentIndex) { PlayAt(gauntletDefeatedTweens, opponentIndex); }

// ---- Survival

void BattleHudControllerUI_R50::UpdateSurvivalHUD()
{
    if (!lkGame) return;
    const bool isOn = lkGame->isSurvivalMatch;
    Switch(survivalHUD, isOn);
    Switch(pinMeterBannedIcon, isOn);
    if (!isOn) return;
    if (LKGame_R50::GetSpecialMatchType() == SpecialMatchType::TagTeam) Switch(survivalTagTeamHUD, true);
    // The exchange returns the old value and leaves true behind, so the colours are set on the
    // first call only, while the turn counter below is written each time.
    if (!std::exchange(doneFirstInitSurvivalUI, true)) {
        if (gemBoardBackgroundImage) gemBoardBackgroundImage->SetColor(survivalGemBoardBackgroundColor);
        // The banner of the turn colours the board anew each time.
        if (PlayerTurnBannerShow)
            for (const Ref<UITweener>& tween : PlayerTurnBannerShow->Tweens())
                if (const Ref<TweenColor> color = As<TweenColor>(tween)) color->to = survivalGemBoardBackgroundColor;
    }
    Write(survivalTurnCounter, ZQXLocalization::Get("!!SURVIVAL_TURN_COUNTER") + " " + NumberText(lkGame->survivalTurnsLeft));
}

void BattleHudControllerUI_R50::OpenSurvivalTooltip()
{
    // Holds the state to come: a closed tooltip opens, an open one closes. The background catches
    // touches only while it is open.
    const bool isOpen = survivalTooltip && !survivalTooltip->IsActiveItself();
    Switch(survivalTooltip, isOpen);
    if (survivalHUDTransparentBG) survivalHUDTransparentBG->SetCatchesTouches(isOpen);
}

void BattleHudControllerUI_R50::CloseSurvivalTooltip()
{
    Switch(survivalTooltip, false);
    if (survivalHUDTransparentBG) survivalHUDTransparentBG->SetCatchesTouches(false);
}

void BattleHudControllerUI_R50::CheckCloseSurvivalTooltip()
{
    if (lkGame && lkGame->isSurvivalMatch) Switch(survivalTooltip, false);
}

// The pause button then also tells about the rules.
void BattleHudControllerUI_R50::UpdateStipulationHUD()
{
    if (!lkGame || PlayerInfoScript::State().IsFactionFeud) return;
    // One of the three rules is enough. The icons are only changed towards the info look here, not
    // back.
    if (!lkGame->isSurvivalMatch && !lkGame->hasGenModSpawnMode && !lkGame->hasAlterGemWeightMode) return;
    Switch(iconPauseImage, false);
    Switch(iconPauseGlowImage, false);
    Switch(iconInfoImage, true);
}

// ---- The time of a battle of a grand tour: it shows at the start, at half time and for the last seconds

void BattleHudControllerUI_R50::SetupWGTEndTime(const std::string& data, Completion<> done)
{
    // The end time must be stored before the setup, which works out its alarms from it. If the
    // data is no number there is no clock, yet the step still ends.
    if (TryParseNumber(data, endTime)) {
        canRunWGTTimer = SetupWGTCountdownTimer();
        if (canRunWGTTimer) StartRoutine(StartWGTCountdownTimer());
    }
    done();
}

bool BattleHudControllerUI_R50::CanSetupTimerForWGT() const
{
    const Ptr<Chapter_R46> chapter = PlayerInfoScript::Books().currentChapter;
    return MiscParams::Instance().EnableWgtMaxBattleTimer && BattleConnectionManager_R50::HasInstance() &&
           BattleConnectionManager_R50::Instance()->battleType == BattleConnectionManager_R50::BattleType::Stipulation && chapter &&
           chapter->Book() && chapter->Book()->IsWebGrandTour;
}

bool BattleHudControllerUI_R50::SetupWGTCountdownTimer()
{
    // Hidden first, so a setup that fails below leaves no timer on screen. ShowTime switches it
    // on.
    Switch(wgtTimer, false);
    if (!wgtTimer || !CanSetupTimerForWGT()) return false;
    // The height depends on which icons are active at this moment, so they must be set before the
    // step arrives.
    bool hasRules = false;
    for (const Ref<SceneObject>& icon : {icon_Rules, icon_RulesDefeatAll, icon_RulesSurvival, icon_RulesScoringMatch})
        hasRules = hasRules || (icon && icon->IsActiveItself());
    EngineExtensions::SetLocalPositionY(wgtTimer->GetTransform(), hasRules ? kBelowRules : kBelowTop);
    mainTimer = wgtTimer->GetComponent<SimplifyTimer>();
    if (!mainTimer) return false;
    const auto at = [this](int time, bool isLast) {
        CountDownTimerWithAction& alarm = GetObject().AddComponent<CountDownTimerWithAction>();
        alarm.SetTime(time, Bind(this, [isLast, &alarm](BattleHudControllerUI_R50& self) {
            // The half-time alarm shows the timer for a while and takes it away again. The last
            // one lets it stay, and "Out" comes when the countdown is done.
            self.StartRoutine(self.RunAnimation(isLast,
                isLast ? Completion<>(Bind(&self, [](BattleHudControllerUI_R50& hud) { hud.TriggerTimerAnimation("Out"); })) : nullptr));
            // An alarm serves once. Its removal is put off, since its own callback is still
            // running here.
            DestroySoon(&alarm, 0.5f);
        }));
    };
    // With an end time of 1000 and a battle of 300 seconds, the timer returns at 1000 - 150 = 850
    // and for the last call at 1000 - 30 = 970.
    at(endTime - MiscParams::Instance().WgtMaxBattleTime / 2, false);
    at(endTime - kLastCall, true);
    return true;
}

static Routine ShowTime(Ref<BattleHudControllerUI_R50> hud, int seconds, bool stays, Completion<> done)
{
    if (hud->mainTimer) {
        hud->mainTimer->Refresh();
        // An alarm can come after the end time. Without the floor at 0, a rest of -1 would turn
        // into more than four billion seconds.
        hud->mainTimer->UpdateTimer(uint32_t(std::max(seconds, 0)), [done] { done(); });
    }
    Switch(hud->wgtTimer, true);
    hud->TriggerTimerAnimation("In");
    // When it stays, the caller's completion has to trigger "Out".
    if (stays) co_return;
    while (UIManager::Instance()->TryGetScreen<StipulationInMatchOverlayScript_r49>()) co_await NextFrame(); // the rules lie over it
    co_await Seconds(kShown);
    hud->TriggerTimerAnimation("Out");
}

Routine BattleHudControllerUI_R50::StartWGTCountdownTimer()
{
    // Starts from the full length of the battle, whereas RunAnimation works out what is left.
    return ShowTime(this, MiscParams::Instance().WgtMaxBattleTime, false, nullptr);
}

Routine BattleHudControllerUI_R50::RunAnimation(bool skipOut, Completion<> done)
{
    // The rest is taken when the alarm goes off: an end time of 1000 at epoch time 970 leaves 30
    // seconds.
    return ShowTime(this, endTime - int(TFUtils::EpochTime()), skipOut, std::move(done));
}

void BattleHudControllerUI_R50::TriggerTimerAnimation(const std::string& trigger)
{
    // Looked up once and then kept. Inactive objects are searched too, because the timer is hidden
    // until it is first shown.
    if (!timerAnimator && wgtTimer) timerAnimator = wgtTimer->GetComponentBelow<Animator>(Inactive::Include);
    if (timerAnimator) timerAnimator->SetTrigger(trigger);
}

// The score step goes to the BattleScoreManager rather than to the HUD, and its completion is
// passed on with the data.
static const StepPresenters s_steps({{Steps::SetWGTEndBattleTime, &BattleHudControllerUI_R50::SetupWGTEndTime},
    {Steps::AddBattleScore,
        [](BattleScoreManager& scores, const std::string& data, Completion<> done) { scores.ApplyScore_R50(data, done); }}});
