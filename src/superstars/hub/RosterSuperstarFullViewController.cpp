#include "superstars/hub/RosterSuperstarFullViewController.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/hub/UpgradeRules.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/tiles/HealthInfoGroup.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

using View = RosterSuperstarFullViewController;

DESCRIBE(RosterSuperstarFullViewController)
{
    TEMPLATE("Prefabs/frontEnd_roster_ss_full");
    FIELDS(mTextName, mTextSubTitle, classNameText, subclassNameText, TalentValue, WrestlerCurrLevel, mTextLevelupCoinAmount,
        mTextLevelupMaxCoinAmount, EvoLabel, FuseUpCoinAmount, IncreaseXPButtonObject, MaxXPButtonObject, EvoButtonObject, FuseUpButton,
        healthInfoGroup)
    BUTTONS(OnClickLevelUp, OnClickMaxWrestler, OnClickEvo, OnClickFuseUp, OnClickDetails, OnClickManage, OnRPSInfoPressed, OnClickBack)
}

Routine View::PushRoutine(Ptr<ScreenInfo> info)
{
    mCurrentWrestler = info->Get<Ptr<WrestlerItem>>("wrestler");
    RefreshStats();
    if (const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance())
        stage->StartRoutine(stage->SpawnWrestlerModel(mCurrentWrestler, 0));
    co_await UIScreen::PushRoutine(info);
}

Routine View::PopRoutine()
{
    if (const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance()) {
        stage->SwitchWrestlerCam(WrestlerCamMode::None);
        stage->UnloadWrestlerModel(0);
    }
    co_await UIScreen::PopRoutine();
}

void View::OnFocus()
{
    // It may have evolved meanwhile.
    if (const Ptr<WrestlerItem> owned = PlayerInfoScript::Resources().GetWrestlerFromGroupId(mCurrentWrestler->Form->GroupID()))
        mCurrentWrestler = owned;
    RefreshStats();
    UIScreen::OnFocus();
}

void View::RefreshStats()
{
    const WrestlerItem& superstar = *mCurrentWrestler;
    const bool isOwned = superstar.IsPlayerHas(), isAtMax = superstar.IsMaxLevel();
    const int reachable = AffordableLevel();
    healthInfoGroup->Populate(mCurrentWrestler);
    Write(mTextName, superstar.Form->Name());
    Write(mTextSubTitle, superstar.Form->Title());
    Write(classNameText, ToUpper(superstar.GetClassName()));
    Write(subclassNameText, ToUpper(superstar.GetSubclassName()));
    Write(TalentValue, std::to_string(superstar.Talent()));
    Write(WrestlerCurrLevel, ZQXLocalization::Get("!!LV") + " " + std::to_string(superstar.Level()));

    Switch(IncreaseXPButtonObject, isOwned && !isAtMax);
    Switch(MaxXPButtonObject, isOwned && reachable > superstar.Level() + 1);
    Write(mTextLevelupCoinAmount, isAtMax ? "" : std::to_string(CostOfLevel(superstar.Level() + 1)));
    Write(mTextLevelupMaxCoinAmount, std::to_string(CostOfLevel(reachable)));

    Switch(EvoButtonObject, isOwned && isAtMax && (superstar.CanEvolve() || superstar.CanAwakening()));
    Write(EvoLabel, ZQXLocalization::Get(superstar.CanEvolve() ? "!!BUTTON_EVO" : "!!BUTTON_AWAKENING"));

    mFusePoster = isOwned ? superstar.GetFusePoster() : nullptr;
    Switch(FuseUpButton, bool(mFusePoster));
    if (mFusePoster) Write(FuseUpCoinAmount, std::to_string(UpgradeRules::FuseCost(*mFusePoster)));
}

// ---- Levels

int View::AffordableLevel() const
{
    return mCurrentWrestler->Form->XpTable()->GetMaxLevelWithCurrentInventory(
        mCurrentWrestler->Xp, PlayerInfoScript::Resources().SoftCurrency(), mCurrentWrestler->MaxLevel());
}

int64_t View::CostOfLevel(int level) const { return mCurrentWrestler->Form->XpTable()->GetXpToReachLevel(level) - mCurrentWrestler->Xp; }

void View::OnClickLevelUp() { LevelUp(mCurrentWrestler->Level() + 1); }

void View::OnClickMaxWrestler()
{
    const int level = AffordableLevel();
    const std::string coins = ZQXLocalization::Get("!!CURRENCY_SOFT"), name = mCurrentWrestler->Form->Name();
    const int now = mCurrentWrestler->Level();
    const bool isHighest = level >= mCurrentWrestler->MaxLevel();
    const std::string text = isHighest
                                 ? ZQXLocalization::Fill("!!MAX_SUPERSTAR_DESC", CostOfLevel(level), coins, name, now, level)
                                 : ZQXLocalization::Fill("!!MAX_SUPERSTAR_DESC_SIMPLE", CostOfLevel(level), coins, name, level, now, level);
    SimplePopupController::Instance()->ShowPrompt(
        ZQXLocalization::Get(isHighest ? "!!MAX_SUPERSTAR_TITLE" : "!!MAX_SUPERSTAR_TITLE_SIMPLE"), text,
        Bind(this, [level](View& self) { self.LevelUp(level); }), nullptr);
}

void View::LevelUp(int level)
{
    const int64_t cost = CostOfLevel(level);
    if (UpgradeRules::ShowIfLocked(*mCurrentWrestler)) return;
    if (PlayerInfoScript::Resources().SoftCurrency() < cost)
        return SimplePopupController::Instance()->ShowNotEnoughSoftCurrencyLong(
            ZQXLocalization::Get("!!Err_Not_Enough_Coin_Levelup"), cost, true, ZQXLocalization::Get("!!Err_Not_Enough_Coin"));
    m_report = UpgradeReport(*mCurrentWrestler);
    const int steps = level - mCurrentWrestler->Level();
    const MessageCallback answered = Bind(this, [cost](View& self, bool success, const Value&) {
        if (success) self.m_report.SendLevelUp(self.mCurrentWrestler, UpgradeReport::Kind::DEFAULT, cost);
        UpgradeRules::HideBanner(Bind(&self, &View::RefreshStats));
    });
    UpgradeRules::Send(
        EvoSequenceMode::LevelUp, Multiplayer::LevelUpWrestler(std::string(mCurrentWrestler->Form->ID), steps, answered), answered);
}

// ---- Evolving and fusing

void View::OnClickEvo()
{
    if (UpgradeRules::ShowIfLocked(*mCurrentWrestler)) return;
    if (!mCurrentWrestler->IsAllMovesAtMaxLevel()) return UpgradeRules::ShowWhatIsNotAtMax(*mCurrentWrestler);
    UIManager::Instance()->QueuePush(
        "frontEnd_roster_management_evo", New<ScreenInfo>(ScreenInfo{{"SS_Org", std::string(mCurrentWrestler->Form->ID)}}));
}

void View::OnClickFuseUp()
{
    if (!mFusePoster || UpgradeRules::ShowIfFusingIsDenied(*mCurrentWrestler)) return;
    UpgradeRules::AskToFuse(*mCurrentWrestler, *mFusePoster, Bind(this, [](View& self) {
        if (!self.mFusePoster) return;
        const MessageCallback answered = Bind(&self, [](View& self, bool success, const Value&) { self.FuseCallback(success); });
        UpgradeRules::Send(EvoSequenceMode::Fuse, Multiplayer::FuseWrestler(std::string(self.mFusePoster->ID), answered), answered);
    }));
}

void View::FuseCallback(bool success)
{
    const Ptr<WrestlerItem> before = mCurrentWrestler;
    UpgradeRules::HideBanner(Bind(this, [before, success](View& self) {
        const Ptr<WrestlerItem> fused = PlayerInfoScript::Resources().GetWrestlerFromGroupId(before->Form->GroupID());
        if (!success || !fused) return;
        self.mCurrentWrestler = fused;
        self.RefreshStats();
        UpgradeRules::Celebrate(before, fused, EvoSequenceMode::Fuse);
    }));
}

// ---- Other screens

void View::OnClickDetails()
{
    UIManager::Instance()->QueuePush("frontEnd_roster_ss_detail", New<ScreenInfo>(ScreenInfo{{"wrestler", mCurrentWrestler}}));
}
void View::OnClickManage()
{
    UIManager::Instance()->QueuePush("frontEnd_roster_move_default", New<ScreenInfo>(ScreenInfo{{"wrestler", mCurrentWrestler}}));
}
void View::OnRPSInfoPressed() { UIManager::Instance()->QueuePush("all_rps_popup"); }
