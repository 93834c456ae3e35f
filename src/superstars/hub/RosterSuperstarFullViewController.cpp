/*
 * Runs the screen of one superstar, where the player can level him up, evolve him or fuse him with
 * a poster. RefreshStats redraws the parts from mCurrentWrestler, and runs on push, on focus and
 * after a level-up request. A level-up passes from a click through LevelUp and the server's answer
 * to LevelUpCallback, which starts PresentLevelUp. A fusion goes through a question and a request
 * to FuseCallback, while evolving just opens another screen. m_report and the two cost fields are
 * filled before a request and read after it, so they must not change in between.
 */
#include "superstars/hub/RosterSuperstarFullViewController.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "net/RequestBuilder.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/hub/FocusGems.h"
#include "superstars/hub/UpgradeRules.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/EvoParams.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/moves/MoveTileScript.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/EvoTableData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/tiles/HealthInfoGroup.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/RarityStarTileScript.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/lists/R29_Extensions.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

using View = RosterSuperstarFullViewController;

// In seconds of game time.
static constexpr float kHealthInterval = 1;

DESCRIBE(RosterSuperstarFullViewController)
{
    TEMPLATE("Prefabs/frontEnd_roster_ss_full");
    FIELDS(mTextName, mTextSubTitle, classNameText, subclassNameText, TalentValue, WrestlerCurrLevel, WrestlerNextLevel,
        mTextLevelupCoinAmount, mTextLevelupMaxCoinAmount, mTextMaxLevelup, EvoLabel, EvoCoinAmount, FuseUpCoinAmount)
    FIELDS(IncreaseXPButtonObject, MaxXPButtonObject, LevelDisplayObject, EvoButtonObject, FuseUpButton, MoveTilePrefab, MoveTileRoot,
        PosterSpawnPoint, RarityStars, FuseUpRarityStars, mFocusGems, mTokenObject, mTokenImage, mTokenText, healthInfoGroup)
    OPTIONAL_FIELDS(LevelUpVFXPrefab, mButtonLevelup, mButtonLevelupMax, Roster_2d_Character_Texture, hideForWrestlerYouDontHave,
        gemTextStats, gemShowTween, gemHideTween)
    BUTTONS(OnClickLevelUp, OnClickMaxWrestler, OnClickToggleLevelUpStateButton, OnClickEvo, OnClickEvoToken, OnClickFuseUp, OnClickDetails,
        OnClickManage, OnClickPoster, OnRPSInfoPressed, OnClickBack)
    HOLDS(m_lock)
}

// ---- Coming and going

Routine View::PushRoutine(Ptr<ScreenInfo> info)
{
    mCurrentWrestler = info->Get<Ptr<WrestlerItem>>("wrestler");
    mPanelFrom = info->TryGet<PanelFromEnum>("panelFrom");
    mCloseOnFocus = m_showsMax = false;
    // PopRoutine removes this same binding. The two must stay paired, or a closed screen would go
    // on being told of token changes.
    PlayerInfoScript::Resources().TokenInventoryChanged += Bind(this, &View::UpdateEvoTokenCount);
    RefreshStats();
    for (const Ref<SceneObject>& part : hideForWrestlerYouDontHave) Switch(part, mCurrentWrestler->IsPlayerHas());
    co_await UIScreen::PushRoutine(info);
}

Routine View::PopRoutine()
{
    PlayerInfoScript::Resources().TokenInventoryChanged -= Bind(this, &View::UpdateEvoTokenCount);
    // The stage may already be gone when the screen closes. Slot 0 is the one into which ShowModel
    // spawns the model.
    if (const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance()) {
        stage->SwitchWrestlerCam(WrestlerCamMode::None);
        stage->UnloadWrestlerModel(0);
    }
    co_await UIScreen::PopRoutine();
}

// The lookup goes by group ID, not form ID, so it still finds him after his form has changed. If
// the player owns nobody of that group, the superstar given at the push stays.
void View::OnFocus()
{
    // He may have evolved meanwhile.
    if (const Ptr<WrestlerItem> owned = PlayerInfoScript::Resources().GetWrestlerFromGroupId(mCurrentWrestler->Form->GroupID()))
        mCurrentWrestler = owned;
    RefreshStats();
    UIScreen::OnFocus();
    // The exchange clears the flag as it reads it, so one MarkForExit leads home once and a later
    // focus stays here.
    if (std::exchange(mCloseOnFocus, false) && BottomMenuController::HasInstance()) BottomMenuController::Instance()->BackToHomeMenu();
}

void View::OnFrame()
{
    timeCounter += Clock::GameDelta();
    if (timeCounter <= kHealthInterval || !mCurrentWrestler) return;
    // The counter restarts at zero and drops the excess. With frames of 0.4 s the sum passes 1 at
    // 1.2 s, so the health is then redrawn every 1.2 s.
    timeCounter = 0;
    healthInfoGroup->Populate(mCurrentWrestler);
}

// If the screen is disabled in the middle of PresentLevelUp, the routine may not reach its own
// release, and input would stay locked.
void View::OnDisabled() { m_lock = nullptr; }

// ---- What is shown

void View::RefreshStats()
{
    if (!mCurrentWrestler) return;
    ShowIdentity();
    ShowLevelControls();
    ShowEvolution();
    ShowFusePoster();
    ShowModel();
    ShowMoves();
}

void View::ShowIdentity()
{
    const WrestlerItem& superstar = *mCurrentWrestler;
    healthInfoGroup->Populate(mCurrentWrestler);
    Write(mTextName, superstar.Form->Name());
    Write(mTextSubTitle, superstar.Form->Title());
    Write(classNameText, ToUpper(superstar.GetClassName()));
    Write(subclassNameText, ToUpper(superstar.GetSubclassName()));
    Write(TalentValue, Grouped(superstar.Talent()));
    WrestlerTileScript::SetRarityStars(superstar, RarityStars);
    // The first innate move gives the colour of the subtitle and the class name. Without it the
    // labels keep the colour they had.
    const Ptr<AbilityItem> first = superstar.InnateCards.empty() ? nullptr : superstar.InnateCards[0];
    if (first && first->Form)
        for (const Ref<Text>& label : {mTextSubTitle, classNameText}) label->SetColor(first->Form->GetNameColor());
    ShowFocusGems(superstar, mFocusGems);
}

void View::SetFusedStar(int index, WrestlerTier tier, bool empty)
{
    // The index counts from 0, and one outside the row of stars is ignored.
    if (index < 0 || index >= RarityStars.Count()) return;
    const Ref<RarityStarTileScript>& star = RarityStars[size_t(index)];
    if (empty) star->SetBlankStarColor(tier);
    else star->SetStarColor(tier);
    PlayTween(star->EvolveTween);
    Switch(star, true);
}

// Offers the next level, or after a toggle the highest level that the coins reach. At level 10
// with coins for 14 both buttons show and the next level reads 11; toggled, it reads 14 and the
// single-step button goes. With coins for 11 only, the max button stays hidden, since it would
// offer the same step.
void View::ShowLevelControls()
{
    const WrestlerItem& superstar = *mCurrentWrestler;
    const bool isAtMax = superstar.IsMaxLevel(), canStepUp = superstar.CanEvolve() || superstar.CanAwakening();
    const int level = superstar.Level(), reachable = UpgradeRules::AffordableLevel(*mCurrentWrestler), highest = superstar.MaxLevel();
    const bool paysForSome = level < reachable;
    const bool showsLevels = superstar.IsPlayerHas() && !isAtMax;
    // Coins may have been spent since the toggle, so the max view falls back to the single step
    // when they no longer pay for a level.
    m_showsMax = m_showsMax && paysForSome;
    // At the top level the display makes way if he can evolve or awaken, the same condition under
    // which an owned superstar gets the evolution button.
    Switch(LevelDisplayObject, !isAtMax || !canStepUp);
    Switch(IncreaseXPButtonObject, showsLevels && !m_showsMax);
    Switch(MaxXPButtonObject, showsLevels && (m_showsMax || reachable > level + 1));
    Write(WrestlerCurrLevel, ZQXLocalization::Get("!!LV") + " " + Grouped(level));
    Write(WrestlerNextLevel, Grouped(m_showsMax ? reachable : std::min(level + 1, highest)));
    Write(mTextLevelupCoinAmount, isAtMax ? "" : ZQXLocalization::GetFormattedNumber(superstar.GetLevelData()->mRemainingXPToLevelUp));
    // When the coins pay for no level at all, the price of the highest level is shown instead, and
    // the button below is made inactive.
    Write(mTextLevelupMaxCoinAmount,
        ZQXLocalization::GetFormattedNumber(UpgradeRules::CostOfLevel(*mCurrentWrestler, paysForSome ? reachable : highest)));
    Write(mTextMaxLevelup, ZQXLocalization::Get("!!MAX"));
    if (mButtonLevelupMax) mButtonLevelupMax->SetInteractable(paysForSome);
}

void View::OnClickToggleLevelUpStateButton()
{
    // Switching off works at any time; switching on needs coins for at least one level.
    m_showsMax = !m_showsMax && UpgradeRules::AffordableLevel(*mCurrentWrestler) != mCurrentWrestler->Level();
    ShowLevelControls();
}

void View::ShowEvolution()
{
    const WrestlerItem& superstar = *mCurrentWrestler;
    Switch(EvoButtonObject, superstar.IsPlayerHas() && superstar.IsMaxLevel() && (superstar.CanEvolve() || superstar.CanAwakening()));
    // The label is written even when the button is hidden. Evolution again comes before awakening.
    Write(EvoLabel, ZQXLocalization::Get(superstar.CanEvolve() ? "!!BUTTON_EVO" : "!!BUTTON_AWAKENING"));
    // The cost is looked up with the rarity less one, so a superstar of rarity 3 asks with 2.
    Write(EvoCoinAmount, ZQXLocalization::GetFormattedNumber(
                             EvoParams::Instance().EvoCostInSoftCurrency(superstar.Form->Rarity() - 1, superstar.Form->Tier())));
    UpdateEvoTokenCount();
}

// Runs as part of a refresh and also by itself when the token inventory changes, so the counts
// follow without redrawing the rest.
void View::UpdateEvoTokenCount()
{
    if (!mCurrentWrestler) return;
    const EvoRequiredTokenInfo required = EvoTableDataManager::Instance().GetEvoRequiredTokenInfo(mCurrentWrestler->Form->EvoParameter());
    // Main tokens come first and the secondary ones after them, and the place in this joined list
    // is the slot on screen. One main and two secondary tokens fill slots 0 to 2; further slots
    // are hidden.
    List<RequiredTokenInfo> tokens = required.MainToken;
    tokens.AddAll(required.SecondaryToken);
    // A fresh list starts with empty entries, so a slot without a token cannot keep one from an
    // earlier form. OnClickEvoToken relies on this to ignore such slots.
    mTokenItem = List<Ptr<TokenData>>(mTokenObject.size());
    bool isReady = true;
    for (size_t i = 0; i < mTokenObject.size(); ++i) {
        Switch(mTokenObject[i], i < tokens.size());
        const Ptr<TokenData> token = i < tokens.size() ? TokenDataManager::Instance().GetData(tokens[i].TokenID) : nullptr;
        if (!token) continue;
        const int owned = PlayerInfoScript::Resources().GetTokenCount(token);
        mTokenItem[i] = token;
        token->LoadTextureToImage(mTokenImage[i]);
        Write(mTokenText[i], Format("{0}/{1}", Grouped(owned), Grouped(tokens[i].Amount)));
        isReady = isReady && owned >= tokens[i].Amount;
    }
}

void View::OnClickEvoToken(int slot)
{
    if (slot < 0 || slot >= mTokenItem.Count() || !mTokenItem[size_t(slot)]) return;
    const Ptr<TokenData>& token = mTokenItem[size_t(slot)];
    InventoryModalsScript::ShowToken(token, PlayerInfoScript::Resources().GetTokenCount(token));
}

void View::ShowMoves()
{
    Empty(MoveTileRoot);
    const List<Ptr<AbilityItem>>& moves = mCurrentWrestler->InnateCards;
    // The tiles are made from the last move to the first, so the first move's tile comes last
    // under the root. Empty slots are passed over.
    for (int i = moves.Count() - 1; i >= 0; --i) {
        if (!moves[size_t(i)]) continue;
        const Ref<MoveTileScript> tile = Instantiate(MoveTilePrefab, MoveTileRoot)->GetComponent<MoveTileScript>();
        // Mode and owner are set before Populate, so that they are there when the tile fills
        // itself.
        tile->CardType = MoveCardType::DisplayOnly;
        tile->Wrestler = mCurrentWrestler;
        tile->Populate(moves[size_t(i)]);
        tile->ShowLevel(true, moves[size_t(i)]->AbilityLevel());
    }
}

void View::ShowFusePoster()
{
    mFusePoster = mCurrentWrestler->IsPlayerHas() ? mCurrentWrestler->GetFusePoster() : nullptr;
    Switch(FuseUpButton, bool(mFusePoster));
    // This comes before the early return, so the old poster's tile also goes when there is no
    // longer a poster to fuse.
    Empty(PosterSpawnPoint);
    if (!mFusePoster) return;
    // The stars shown are those of the superstar whom the poster recruits, not of the present one.
    const Ptr<WrestlerData> target = mFusePoster->WrestlerToRecruit();
    R29_Extensions::SetRarityAndTier(FuseUpRarityStars, target->Rarity(), target->Tier());
    Write(FuseUpCoinAmount, ZQXLocalization::GetFormattedNumber(UpgradeRules::FuseCost(*mFusePoster)));
    if (!ItemManager::HasInstance()) return;
    const Ref<SceneObject> made = ItemManager::Instance()->PopulateItemPanel(
        PosterSpawnPoint, New<RewardEntry>(mFusePoster->ID, 1), {.posterMode = PosterTileMode::PosterReveal});
    const Ref<PosterTileScript> tile = made ? made->GetComponent<PosterTileScript>() : nullptr;
    if (!tile) return;
    tile->SetActiveRarity(false);
    // A click on the poster does the same as the fuse button.
    tile->OnClickCallback = Bind(this, [](View& self, const auto&...) { self.OnClickFuseUp(); });
}

void View::ShowModel()
{
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    // The flat picture serves for a superstar whom the player lacks, whatever the device. For an
    // owned one it takes both a weak device and a stage that allows low-res sprites.
    const bool isFlat = !mCurrentWrestler->IsPlayerHas() || (ZQXLODManager::IsLowEndDevice() && stage && stage->enable_low_res_sprites);
    Switch(Roster_2d_Character_Texture, isFlat);
    if (isFlat) ZQXResourceManager::LoadOnDemandLooseTextureToImage(mCurrentWrestler->PortraitTextureBig(), Roster_2d_Character_Texture);
    if (!stage) return;
    // The model in slot 0 is removed when the picture takes its place, so the two are not shown
    // together.
    if (isFlat) stage->UnloadWrestlerModel(0);
    else stage->StartRoutine(stage->SpawnWrestlerModel(mCurrentWrestler, 0));
}

// ---- Levels

void View::OnClickLevelUp()
{
    if (mCurrentWrestler->IsMaxLevel()) UpgradeRules::ShowAlreadyMax(*mCurrentWrestler);
    else LevelUp(mCurrentWrestler->Level() + 1);
}

// LevelUp is passed on as the callback and receives the level to reach, so both buttons share its
// checks and its request.
void View::OnClickMaxWrestler() { UpgradeRules::AskToMaxOut(*mCurrentWrestler, Bind(this, &View::LevelUp)); }

// Takes the level to reach, not the number of steps. The lock is checked before the coins, so a
// locked superstar gets that message even when the coins are short.
void View::LevelUp(int level)
{
    mCurrentCost = UpgradeRules::CostOfLevel(*mCurrentWrestler, level);
    if (UpgradeRules::ShowIfLocked(*mCurrentWrestler)) return;
    if (PlayerInfoScript::Resources().SoftCurrency() < mCurrentCost)
        return SimplePopupController::Instance()->ShowNotEnoughSoftCurrencyLong(
            ZQXLocalization::Get("!!Err_Not_Enough_Coin_Levelup"), mCurrentCost, true, ZQXLocalization::Get("!!Err_Not_Enough_Coin"));
    // Taken before anything is spent or raised, because PresentLevelUp needs the old stats to
    // start from.
    m_report = UpgradeReport(*mCurrentWrestler);
    // When the tutorial handles the level-up, no request goes out from here, but the same callback
    // presents the result.
    if (UpgradeRules::LevelUpInTutorial(*mCurrentWrestler, mCurrentCost)) return LevelUpCallback(true);
    // The request wants the difference: from level 10 to 14 it sends 4.
    const int steps = level - mCurrentWrestler->Level();
    const MessageCallback answered = Bind(this, [](View& self, bool success, const Value&) { self.LevelUpCallback(success); });
    Multiplayer::ExecuteWithBlocking(Multiplayer::LevelUpWrestler(std::string(mCurrentWrestler->Form->ID), steps, answered));
}

void View::LevelUpCallback(bool success)
{
    // After a failed request nothing is reported or played; the screen is just redrawn from the
    // present state.
    if (!success) return RefreshStats();
    m_report.SendLevelUp(mCurrentWrestler, UpgradeReport::Kind::DEFAULT, mCurrentCost);
    StartRoutine(PresentLevelUp(m_report.StatsBefore()));
}

// The stats are indexed by WrestlerStat and the labels by the order of kGems, so a label's place
// need not equal its stat's number. Surplus labels and stats missing from the list are left alone.
void View::WriteGemStats(const List<int>& stats)
{
    using enum WrestlerStat;
    static constexpr WrestlerStat kGems[] = {ATK, PWR, AGI, TEC, RES, CHT};
    for (size_t i = 0; i < std::min(gemTextStats.size(), std::size(kGems)); ++i)
        if (size_t(kGems[i]) < stats.size()) Write(gemTextStats[i], Grouped(stats[size_t(kGems[i])]));
}

// The six gems' strengths rise from what they were.
Routine View::PresentLevelUp(List<int> before)
{
    // Held until the last tween has had its time, so that no second level-up can be started
    // meanwhile.
    m_lock = std::make_unique<InputLock::Hold>();
    if (mButtonLevelup) mButtonLevelup->SetInteractable(false);
    RefreshStats();
    // The old numbers must stand in the labels before the tween shows them; the new ones replace
    // them further down.
    WriteGemStats(before);
    PlayTween(gemShowTween);
    co_await Seconds(0.2);
    Switch(LevelUpVFXPrefab, false); // begins anew
    Switch(LevelUpVFXPrefab, !ZQXLODManager::IsLowEndDevice());
    const bool isAtMax = mCurrentWrestler->IsMaxLevel();
    // The waits add up to 1.9 s for a common level (0.2, 0.4, 0.8, 0.5) and to 3.1 s at the top
    // level (0.2, 0.6, 1.8, 0.5).
    co_await Seconds(isAtMax ? 0.6 : 0.4);
    // A report made now takes the present stats as its "before", which here are the raised ones.
    WriteGemStats(UpgradeReport(*mCurrentWrestler).StatsBefore());
    co_await Seconds(isAtMax ? 1.8 : 0.8);
    PlayerInfoScript::Instance()->SaveLK();
    PlayTween(gemHideTween);
    co_await Seconds(0.5);
    m_lock = nullptr;
    if (mButtonLevelup) mButtonLevelup->SetInteractable(true);
}

// ---- Evolving and fusing

void View::OnClickEvo()
{
    if (UpgradeRules::ShowIfLocked(*mCurrentWrestler)) return;
    // His moves must be at their highest level too; if not, the player is told which are not and
    // no screen opens.
    if (!mCurrentWrestler->IsAllMovesAtMaxLevel()) return UpgradeRules::ShowWhatIsNotAtMax(*mCurrentWrestler);
    // Nothing is requested or changed here. If he has evolved by the time this screen has focus
    // again, OnFocus picks up the new form.
    UIManager::Instance()->QueuePush(
        "frontEnd_roster_management_evo", New<ScreenInfo>(ScreenInfo{{"SS_Org", std::string(mCurrentWrestler->Form->ID)}}));
}

void View::OnClickFuseUp()
{
    if (!mFusePoster || UpgradeRules::ShowIfFusingIsDenied(*mCurrentWrestler)) return;
    // Kept in a field because FuseCallback reports it after the server has answered.
    mFuseCost = UpgradeRules::FuseCost(*mFusePoster);
    UpgradeRules::AskToFuse(*mCurrentWrestler, *mFusePoster, Bind(this, [](View& self) {
        // A refresh while the question is open can replace or clear the poster, so it is checked
        // again on the answer.
        if (!self.mFusePoster) return;
        self.m_report = UpgradeReport(*self.mCurrentWrestler);
        const MessageCallback answered = Bind(&self, [](View& self, bool success, const Value&) { self.FuseCallback(success); });
        Multiplayer::ExecuteWithBlocking(Multiplayer::FuseWrestler(std::string(self.mFusePoster->ID), answered));
    }));
}

void View::FuseCallback(bool success)
{
    // The old item is held on to, because its XP and form ID are still needed below after
    // mCurrentWrestler has moved on to the fused one.
    const Ptr<WrestlerItem> before = mCurrentWrestler;
    const Ptr<WrestlerItem> fused = PlayerInfoScript::Resources().GetWrestlerFromGroupId(before->Form->GroupID());
    if (!success || !fused) return;
    // A slot being managed gets the fused superstar, so it does not go on naming the old one.
    UpgradeRules::FillManagedSlot(mPanelFrom, ManagingSlot, fused);
    m_report.SendLevelUp(fused, UpgradeReport::Kind::FUSE, mFuseCost);
    mCurrentWrestler = fused;
    // Unlike the push in OnClickEvo, this one names a mode and both forms, so the sequence can
    // show the old one and the fused one.
    UIManager::Instance()->QueuePush(
        "frontEnd_roster_management_evo", New<ScreenInfo>(ScreenInfo{{"Mode", std::string("Fuse")}, {"CurrentXp", before->Xp},
                                              {"SS_Org", std::string(before->Form->ID)}, {"SS_Fused", std::string(fused->Form->ID)}}));
}

// ---- Other screens

static Ptr<ScreenInfo> With(ScreenInfo info) { return New<ScreenInfo>(std::move(info)); }

void View::OnClickDetails() { UIManager::Instance()->QueuePush("frontEnd_roster_ss_detail", With({{"wrestler", mCurrentWrestler}})); }
void View::OnClickManage() { UIManager::Instance()->QueuePush("frontEnd_roster_move_default", With({{"wrestler", mCurrentWrestler}})); }
void View::OnClickPoster()
{
    // The two flags are passed here but not by the details screen, which opens the same poster
    // screen with the superstar alone.
    UIManager::Instance()->QueuePush(
        "frontEnd_poster_detail", With({{"wrestler", mCurrentWrestler}, {"showDetails", true}, {"showCurrent", true}}));
}
void View::OnRPSInfoPressed()
{
    PreventTweens = true; // it stays in sight
    UIManager::Instance()->QueuePush("all_rps_popup");
}
