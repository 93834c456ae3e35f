#include "battle/hud/BattlePauseController.h"

#include "app/assets/ZQXMusicController.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/ResurrectionPopup.h"
#include "battle/hud/StipulationRuleUIPopupController.h"
#include "battle/rules/BattleScoreManager.h"
#include "battle/rules/panels/BattleScoringRuleTabController.h"
#include "battle/rules/panels/BossAttributeTapController_R46.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/Quest_R46.h"
#include "campaign/QuestData.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/audio/AudioMixer.h"
#include "engine/core/Format.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/App.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "net/SpindleNetworkManager.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(BattlePauseControllerLoader) { SCENE("BattleScene_R50"); }
DESCRIBE(BattlePauseController)
{
    FIELDS(stipulationRuleUIPopupController, ShowTween, HideTween, PauseMenu, masterMixer, mSliderMusic, mSliderSFX,
        scoringRuleTabController, bossAttributeTabController, scoringGO, attributeGO, specialMatchGO, tabManager, matchRuleRoot, popupRect)
    BUTTONS(OnClickQuitBattle, OnClicResume, OnClickScoreTab, OnClickAttributeTab, OnClickSpecialTab)
    OPERATIONS(SetSfxVolume, SetMusicVolume)
}

static Ref<LKGame_R50> Battle() { return LKGame_R50::Instance(); }
static GameStateData& State() { return PlayerInfoScript::State(); }

Ref<BattlePauseController> BattlePauseController::Instance() { return BattlePauseControllerLoader::Find(); }

// ---- Volumes

// What the player has chosen counts for each of the two by itself; the other keeps its level.
void BattlePauseController::OnFirstFrame()
{
    for (const Ref<Slider>& slider : {mSliderMusic, mSliderSFX})
        if (slider) slider->SetLimits(0, 1);
    SetSfxVolume(Preferences::GetFloat(ZQXSoundPlayer::SFX_VOLUME_KEY, 1));
    SetMusicVolume(Preferences::GetFloat(ZQXMusicController::MUSIC_VOLUME_KEY, 1));
    bVolumeUpdated = false;
}

void BattlePauseController::OnDestroyed() { PauseMenuOpen = false; }

void BattlePauseController::SetSfxVolume(float volume)
{
    SFXVolume = volume;
    bVolumeUpdated = true;
    if (masterMixer) masterMixer->SetFloat("sfxVol", ZQXMusicController::LinearToDecibel(volume));
    if (mSliderSFX) mSliderSFX->SetValueSilently(volume);
}

void BattlePauseController::SetMusicVolume(float volume)
{
    MusicVolume = volume;
    bVolumeUpdated = true;
    if (ZQXMusicController::HasInstance()) ZQXMusicController::Instance()->SetMusicVolume(volume);
    if (mSliderMusic) mSliderMusic->SetValueSilently(volume);
}

void BattlePauseController::SaveVolumes()
{
    if (!std::exchange(bVolumeUpdated, false)) return;
    Preferences::SetFloat(ZQXSoundPlayer::SFX_VOLUME_KEY, SFXVolume);
    Preferences::SetFloat(ZQXMusicController::MUSIC_VOLUME_KEY, MusicVolume);
    TFUtils::SavePlayerPrefs();
}

// ---- Opening and closing

void BattlePauseController::ShowPauseMenu()
{
    const Ref<LKGame_R50> battle = Battle();
    const Ref<ResurrectionPopup> rescue = UIManager::Instance() ? UIManager::Instance()->TryGetScreen<ResurrectionPopup>() : nullptr;
    if (PauseMenuOpen || (battle && (!battle->ReadyToPause() || battle->matchOverPauseLock)) || (rescue && rescue->ResurrectionPopupOpen()))
        return;
    PauseMenuOpen = true;
    if (battle) {
        battle->StopAutoPlayRequestRoutine();
        if (std::exchange(battle->isAutoPlay, false)) battle->cachedPauseAutoPlay = true;
    }
    Switch(PauseMenu, true);
    PlayTween(ShowTween);
    BackButtonManager::Listen(Bind(this, &BattlePauseController::OnClicResume));
    if (InputLock::IsLocked()) InputLock::UnlockBattle();
    StartRoutine(PopulateTabUI());
}

void BattlePauseController::HideMenu()
{
    PauseMenuOpen = false;
    if (BattleConnectionManager_R50::HasInstance()) BattleConnectionManager_R50::Instance()->SetIsShowingPausePopup(false);
    BackButtonManager::StopListening(Bind(this, &BattlePauseController::OnClicResume));
    if (HideTween) HideTween->Play();
    else Switch(PauseMenu, false);
}

void BattlePauseController::OnClicResume()
{
    if (!PauseMenuOpen) return;
    const Ref<LKGame_R50> battle = Battle();
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (battle && std::exchange(battle->cachedPauseAutoPlay, false)) {
        battle->isAutoPlay = true;
        const Ref<SpindleNetworkManager>& network = SpindleNetworkManager::Instance();
        const bool isOnline = !network || network->tempNetworkReachability != Reachability::None;
        if (hud && hud->autoplayUI && isOnline) hud->autoplayUI->CallAutoPlayLogic(true);
    }
    SaveVolumes();
    HideMenu();
    if (IsBattleBusy() && !InputLock::IsLocked()) InputLock::LockBattle();
}

void BattlePauseController::HidePauseMenu()
{
    if (!PauseMenuOpen) return;
    OnClicResume();
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (popup && popup->IsShowing()) popup->OnClickClose();
}

void BattlePauseController::RemoveQuestion()
{
    const Ptr<SimplePopupController::PopupData> question = std::exchange(popupData, nullptr);
    if (question && SimplePopupController::HasInstance()) SimplePopupController::Instance()->RemovePopup(question);
}

void BattlePauseController::ClosePauseMenu()
{
    RemoveQuestion();
    OnClicResume();
}

void BattlePauseController::DestroyPauseMenu()
{
    RemoveQuestion();
    if (PauseMenuOpen) BackButtonManager::StopListening(Bind(this, &BattlePauseController::OnClicResume));
    DestroySoon(&GetObject());
}

// ---- The rules of the match

bool BattlePauseController::IsActiveStipulation()
{
    const Ref<LKGame_R50> battle = Battle();
    if (!battle || State().IsFactionFeud) return false;
    const Ptr<QuestData> quest = State().CurrentActiveQuest;
    const Ptr<Quest_R46> inBook = PVEUtils_R46::GetQuest();
    return battle->isSurvivalMatch || battle->hasGenModSpawnMode || battle->hasAlterGemWeightMode ||
           PVEUtils_R46::IsActiveSpecialRule(quest, inBook);
}

bool BattlePauseController::IsActiveAttributeScaling()
{
    const Ref<LKGame_R50> battle = Battle();
    return battle && battle->AllPlayers.Any([](const Ptr<PlayerState>& one) { return one->Wrestler && one->Wrestler->isStatScaling(); });
}

// Tabs show only when there is something to choose between.
Routine BattlePauseController::PopulateTabUI()
{
    const Ptr<QuestData> quest = State().CurrentActiveQuest;
    const bool isScored = quest && quest->Chapter() && quest->Chapter()->IsTicketedEventR46() && BattleScoreManager::IsScoringMatch();
    const bool isActive[] = {IsActiveStipulation(), isScored, IsActiveAttributeScaling()};
    const auto pages = std::ranges::count(isActive, true);
    Switch(matchRuleRoot, pages > 0);
    Switch(tabManager, pages > 1);
    if (tabManager && pages > 1) {
        for (int i = 0; i < 3; ++i) tabManager->SetActiveTabR49(i, isActive[i]);
        const int first = isActive[0] ? 0 : 1;
        tabManager->SetDefaultOnTab(first); // for buttons that are yet to come
        tabManager->switchTabButtons(first, /*suppressEvent=*/true);
    }
    if (isActive[0]) OnClickSpecialTab();
    else if (isActive[1]) OnClickScoreTab();
    else if (isActive[2]) OnClickAttributeTab();
    co_await NextFrame();
    if (popupRect) Layout::Rebuild(popupRect->GetObject());
}

void BattlePauseController::SwitchRuleTap(const std::string& tab)
{
    const std::pair<const char*, Ref<SceneObject>> pages[] = {
        {"special", specialMatchGO}, {"scoring", scoringGO}, {"attribute", attributeGO}};
    if (std::ranges::none_of(pages, [&](const auto& page) { return page.first == tab; })) return;
    for (const auto& [name, page] : pages) Switch(page, name == tab);
}

void BattlePauseController::OnClickSpecialTab()
{
    SwitchRuleTap("special");
    if (stipulationRuleUIPopupController) stipulationRuleUIPopupController->Populate();
}

void BattlePauseController::OnClickScoreTab()
{
    SwitchRuleTap("scoring");
    const Ptr<ChapterData> row = State().CurrentActiveQuestChapter;
    const Ptr<Chapter_R46> chapter = row ? PVEUtils_R46::GetChapterById(row->ID, PlayerInfoScript::Player().GameDifficulty) : nullptr;
    if (chapter && scoringRuleTabController) scoringRuleTabController->Populate(*chapter, "");
}

void BattlePauseController::OnClickAttributeTab()
{
    SwitchRuleTap("attribute");
    if (!Battle() || !bossAttributeTabController) return;
    List<Ptr<WrestlerItem>> opponents;
    for (const Ptr<PlayerState>& one : Battle()->OpponentPlayers)
        if (one->Wrestler) opponents.Add(one->Wrestler);
    bossAttributeTabController->Populate(opponents);
}

// ---- Giving up

void BattlePauseController::OnClickQuitBattle()
{
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (popupData || !popup) return;
    const bool isPvp = State().IsPVP || State().IsInvasion, isBoss = !isPvp && BattleConnectionManager_R50::IsBossBattleMode();
    std::string text = ZQXLocalization::Get(isPvp ? "!!GIVE_UP_PROMPT2" : "!!GIVE_UP_PROMPT1");
    if (isBoss && Battle() && Battle()->IsPlayerAlive())
        text = ZQXLocalization::Fill(
            "!!R53_QUIT_SCOUT_BOSS_CONFIRM_MESSAGE", PlayerInfoScript::BuildSeasonDaysString(MiscParams::Instance().FBQuitterBlockTime));
    else if (isBoss) text = ZQXLocalization::Get("!!R55_QUIT_SCOUT_BOSS_NO_PENALTY");
    const auto giveUp = isPvp    ? &BattlePauseController::OnClickGiveUpPVP
                        : isBoss ? &BattlePauseController::OnClickGiveUpBoss
                                 : &BattlePauseController::OnClickExit;
    popupData = popup->ShowPrompt(ZQXLocalization::Get(isBoss ? "!!R53_BOSS_BATTLE_QUIT_PROMPT_TITLE" : "!!GIVE_UP_TITLE"), text,
        Bind(this, &BattlePauseController::OnClickStay), Bind(this, giveUp), ZQXLocalization::Get("!!BUTTON_STAY"),
        ZQXLocalization::Get("!!BUTTON_GIVE_UP"));
    if (const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance()) hud->ClosePopupWhenMatchOver(popupData);
}

void BattlePauseController::OnClickStay() { popupData = nullptr; }

// Whoever closes the window leaves the match. He is asked once, and means it the second time.
static const bool s_asks = App::onClosing.Add([](bool& closes) {
    static Ref<LKGame_R50> asked;
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (!Battle() || Battle()->matchOverPauseLock || asked == Battle() || !popup) return;
    asked = Battle();
    closes = false;
    const bool isBoss = BattleConnectionManager_R50::IsBossBattleMode();
    popup->ShowPrompt(
        ZQXLocalization::Get("!!QUIT_GAME_TITLE"), ZQXLocalization::Get(isBoss ? "!!CLOSE_IN_BOSS_BATTLE" : "!!CLOSE_IN_MATCH"), nullptr,
        [] { App::Quit(); }, ZQXLocalization::Get("!!BUTTON_STAY"), ZQXLocalization::Get("!!BUTTON_QUIT"));
});

// The server lets him go; if it says nothing, he goes by himself.
static Routine LeaveBoss(Ref<LKGame_R50> battle)
{
    constexpr double kLongestAnswer = 10; // s
    battle->SendEventMessage(UserActions::GiveUpBossBattle, std::string());
    co_await RealSeconds(kLongestAnswer);
    if (battle->matchOverPauseLock) co_return; // the end has come meanwhile, and its results lead home
    battle->SetBattleStateEnded();
    if (const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance()) session->EndPostMatchAfterTPUpdate();
}

void BattlePauseController::OnClickGiveUpBoss()
{
    popupData = nullptr;
    HideMenu();
    if (const Ref<LKGame_R50> battle = Battle()) battle->StartRoutine(LeaveBoss(battle));
    SceneFlowManager::SetReturnLocation(SceneFlowManager::ReturnLocation::MainMenu);
}

// All of the user's superstars are beaten.
static void GiveUp()
{
    const Ref<LKGame_R50> battle = Battle();
    if (!battle) return;
    for (const Ptr<PlayerState>& one : battle->UserPlayers) {
        one->SetShieldToZero();
        one->SetHP(0);
    }
    battle->DontResurrect(OutcomeTrigger::quit, true);
}

void BattlePauseController::OnClickGiveUpPVP()
{
    popupData = nullptr;
    HideMenu();
    GiveUp();
    if (State().IsInvasion) SceneFlowManager::SetReturnLocation(SceneFlowManager::ReturnLocation::InvasionCity);
    else if (State().IsPVP) SceneFlowManager::SetReturnLocation(SceneFlowManager::ReturnLocation::PVPMain);
}

void BattlePauseController::OnClickExit()
{
    popupData = nullptr;
    GiveUp();
    HideMenu();
    SaveVolumes();
}
