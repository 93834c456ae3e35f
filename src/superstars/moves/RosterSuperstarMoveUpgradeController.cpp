#include "superstars/moves/RosterSuperstarMoveUpgradeController.h"

#include "analytics/PrimerManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "core/EngineExtensions.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBagManager.h"
#include "gacha/GrabBagModalScript.h"
#include "net/RequestBuilder.h"
#include "social/DeepLinkManager.h"
#include "store/offers/ActiveOfferInfo.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/moves/MoveInfoTileScript.h"
#include "superstars/moves/MoveTileCell.h"
#include "superstars/moves/MoveTileScript.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TPTableData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/SuperstarReports.h"
#include "superstars/trainers/EntourageChange.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/ProgressBar.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

#include <numeric>

static const ScreenFacts s_facts(
    "frontEnd_roster_move_upgrade", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always, .preload = 5});

static constexpr int kUnaffordable = 9999; // the price that no table names

DESCRIBE(RosterSuperstarMoveUpgradeController)
{
    TEMPLATE("Prefabs/frontEnd_roster_move_upgrade");
    FIELDS(SS_TP, Color_TP, MoveTileRoot, mMoveTPProgress, progressFill, BtnEquip, mEquipButtonText, BtnUpgrade)
    OPTIONAL_FIELDS(figure, pointsHint, upgradeTipText, upgradeTipTween, mNoPosterRootNode, NOTP_Tile_Root, NOTP_Default_Tile_Root,
        UpgradeSound, IncreasedColor, SelectedColor, classButton)
    BUTTONS(OnClickButtonSS_Pool, OnClickButtonColor_Pool, OnClickButtonUpgrade, OnClickButtonEquip, OnClickNoTP, OnClickClass, OnClickBack)
}
DESCRIBE(RosterSuperstarMoveUpgradeController::Pool)
{
    FIELDS(button, amount, poster)
    OPTIONAL_FIELDS(chosen, barColor)
}

static GemType ColorOf(const AbilityItem& move) { return move.Form->CType(); }

// ---- Coming and going

void RosterSuperstarMoveUpgradeController::Setup()
{
    if (const Ref<SceneObject> tile = UITemplates::GetPrefab("frontEnd_tile_move"))
        MoveInfoTile = Instantiate(tile, MoveTileRoot)->GetComponent<MoveInfoTileScript>();
}

Routine RosterSuperstarMoveUpgradeController::PushRoutine(Ptr<ScreenInfo> info)
{
    MoveTile = info->Get<Ptr<MoveTileCell>>("moveTile")->ShallowCopy();
    MoveTile->showMaxLevel = true;
    MoveTile->onClick = nullptr;
    Ability = MoveTile->ability;
    mWrestler = MoveTile->wrestler;
    bUpdateOnFocus = true;
    lastCurrentTP = -1;
    Populate();
    UpdateNoPosterPanel(false);
    if (figure) figure->SetLook(FighterLook::Of(*mWrestler));
    co_await UIScreen::PushRoutine(info);
}

void RosterSuperstarMoveUpgradeController::OnFocus()
{
    hideOnFocusLost = true;
    if (std::exchange(bUpdateOnFocus, true)) {
        Populate();
        if (SS_TP.has + Color_TP.has != lastCurrentTP) UpdateNoPosterPanel(false);
    }
    UIScreen::OnFocus();
}

// ---- The move and its price

void RosterSuperstarMoveUpgradeController::Populate()
{
    if (!Ability || !Ability->Form || !mWrestler) return;
    mPreviewAnimation.Stop();
    ReadMove();
    MoveInfoTile->Populate(MoveTile, /*showUpgradeReady=*/false);
    ShowBar(0);
    Write(pointsHint, ZQXLocalization::Get(mMaxLevel ? "!!Err_Ability_Max_Level_Title" : "!!MOVE_CHOOSE_POINTS"));
    ShowPosters();
    ShowPool(SS_TP);
    ShowPool(Color_TP);
    UpdateButtons();
}

void RosterSuperstarMoveUpgradeController::ReadMove()
{
    mCurrentLevel = mWrestler->GetAbilityLevel(Ability->GetID());
    mMaxLevel = mCurrentLevel >= AbilityItem::GetAbilityLevelCap(*mWrestler);
    const Ptr<TPTableData> prices = TPTableDataManager::Instance().GetData(std::to_string(mWrestler->Form->Rarity()));
    mXPToNext = prices ? prices->GetCost(mCurrentLevel - 1) : kUnaffordable;
    SS_TP.has = mWrestler->SS_TP_Pool;
    Color_TP.has = PlayerInfoScript::Resources().GetColorTP(ColorOf(*Ability));
    for (Pool* pool : {&SS_TP, &Color_TP}) {
        pool->given = 0;
        pool->isChosen = false;
    }
}

int RosterSuperstarMoveUpgradeController::GetTotalXP(int rarity, const AbilityItem& move)
{
    const Ptr<TPTableData> prices = TPTableDataManager::Instance().GetData(std::to_string(rarity));
    return (prices ? prices->GetSpentTP(move.StoredLevel()) : 0) + move.XP;
}

void RosterSuperstarMoveUpgradeController::ShowPosters()
{
    const auto show = [](const Pool& pool, const Ptr<PosterData>& poster) {
        Switch(pool.poster, bool(poster));
        if (poster) ZQXResourceManager::LoadOnDemandLooseTextureToImage(poster->PosterTexture(), pool.poster);
    };
    show(SS_TP, GetLowestAvailableSSPoster());
    show(Color_TP, PosterDataManager::Instance().GetColorPoster(ColorOf(*Ability)));
}

// Its own poster; else that of the next rung of its group that has one, from one star on.
Ptr<PosterData> RosterSuperstarMoveUpgradeController::GetLowestAvailableSSPoster() const
{
    PosterDataManager& posters = PosterDataManager::Instance();
    const WrestlerData& row = *mWrestler->Form;
    if (Ptr<PosterData> own = posters.GetPoster(row.ID)) return own;
    const int last = WrestlerDataManager::TierRarityToInt(row.EvoMaxRarity(), WrestlerTier::Gold);
    for (int rung = WrestlerDataManager::TierRarityToInt(1, row.Tier()) + 1; rung <= last; ++rung) {
        const Ptr<WrestlerData> form = WrestlerDataManager::Instance().FindRung(row.GroupID(), rung);
        if (Ptr<PosterData> poster = form ? posters.GetPoster(form->ID) : nullptr) return poster;
    }
    return nullptr;
}

void RosterSuperstarMoveUpgradeController::ShowBar(float fill)
{
    m_fill = mMaxLevel ? 1 : fill;
    mMoveTPProgress->SetFillAmount(m_fill);
    mMoveTPProgress->SetText(
        mMaxLevel ? ZQXLocalization::Get("!!MAX") : Format("{0} / {1}", Grouped(SS_TP.given + Color_TP.given), Grouped(mXPToNext)));
}

void RosterSuperstarMoveUpgradeController::ShowDescription(int level)
{
    const std::string color = "#" + EngineExtensions::ToHexString(IncreasedColor);
    Write(MoveInfoTile->MoveDescription(),
        level == mCurrentLevel ? Ability->GetParsedDescription() : Ability->GetParsedDescription(level, color));
}

// ---- Choosing whose points are spent

void RosterSuperstarMoveUpgradeController::Choose(Pool& pool, Pool& other)
{
    progressFill->SetColor(pool.barColor);
    if (pool.has < 1) {
        const char* tip = &pool == &SS_TP ? "!!MOVE_POSTER_TIP" : "!!MOVE_COLOR_POSTER_TIP";
        return UIToolTipController::Instance()->Show(&pool.button->GetObject(), {.timeout = 3}, ZQXLocalization::Get(tip));
    }
    pool.isChosen = !pool.isChosen;
    pool.given = pool.isChosen ? std::clamp(mXPToNext - other.given, 0, pool.has) : 0;
    ShowPool(pool);
    mPreviewAnimation.Stop();
    mPreviewAnimation = StartRoutine(FillPreview());
}

void RosterSuperstarMoveUpgradeController::ShowPool(const Pool& pool)
{
    const std::string left = Grouped(pool.has - pool.given);
    Write(pool.amount, pool.isChosen ? Format("<color=#{0}>{1}</color>", EngineExtensions::ToHexString(SelectedColor), left) : left);
    Switch(pool.chosen, pool.isChosen);
}

Routine RosterSuperstarMoveUpgradeController::FillPreview()
{
    constexpr float kMostInAFrame = 0.2f;
    const InputLock::Hold lock;
    const float target = mXPToNext > 0 ? float(SS_TP.given + Color_TP.given) / float(mXPToNext) : 1;
    while (target - m_fill >= 0.005f) {
        m_fill += std::min(0.4f * (target - m_fill), kMostInAFrame);
        mMoveTPProgress->SetFillAmount(m_fill);
        co_await NextFrame();
    }
    ShowBar(target);
    ShowDescription(target >= 1 ? mCurrentLevel + 1 : mCurrentLevel);
    UpdateButtons();
}

void RosterSuperstarMoveUpgradeController::UpdateButtons()
{
    const bool isOwned = mWrestler->IsPlayerHas(); // others only show what they could do
    const bool isEquipped = PlayerInfoScript::Resources().IsCardEquiped(Ability, mWrestler);
    BtnEquip->SetInteractable(isOwned && !isEquipped);
    Write(mEquipButtonText, ZQXLocalization::Get(isEquipped ? "!!BTN_EQUIPPED" : "!!BTN_EQUIP"));
    BtnUpgrade->SetInteractable(isOwned && !mMaxLevel);

    const bool isPaid = SS_TP.given + Color_TP.given >= mXPToNext;
    for (const Pool* pool : {&SS_TP, &Color_TP}) {
        const bool isOfUse = pool->has > 0 && !mMaxLevel && !(isPaid && pool->given == 0);
        pool->button->SetInteractable(isOfUse || pool->has < 1); // an empty one tells where points come from
        if (const Ref<GreyOut> grey = pool->poster->GetComponent<GreyOut>()) grey->SetFactor(isOfUse ? 0 : 1);
    }
}

// ---- The upgrade

void RosterSuperstarMoveUpgradeController::OnClickButtonUpgrade()
{
    if (SS_TP.given + Color_TP.given >= mXPToNext)
        return PrimerManager::Instance()->CheckPrimerIDFA(
            PrimerLocation::LevelUp, Bind(this, &RosterSuperstarMoveUpgradeController::MoveUpgrade));
    if (SS_TP.has + Color_TP.has < mXPToNext) return UpdateNoPosterPanel(true);
    Write(upgradeTipText, ZQXLocalization::Get("!!R29_MOVE_UPGRADE_TIP"));
    PlayTween(upgradeTipTween);
}

void RosterSuperstarMoveUpgradeController::MoveUpgrade()
{
    LKAnalyticsManager::SetParametersForAbilitySkillUpDataTrack(mWrestler, Ability, mXPToNext);
    mPrevStats = LKAnalyticsManager::GetPlayerStats(*mWrestler);
    prevAbilitiesLevel = LKAnalyticsManager::GetAbilityData(*mWrestler);
    prevSSTalent = mWrestler->Talent();
    prevSSLevel = mWrestler->Level();

    const std::string move(Ability->GetID());
    const auto done = [](RosterSuperstarMoveUpgradeController& self, bool success, const Value&) { self.onMoveUpgradeCallBack(success); };
    Multiplayer::ExecuteWithBlocking(Multiplayer::WrestlerUpgradeMove(
        std::string(mWrestler->Form->ID), move, Color_TP.given, SS_TP.given, mWrestler->GetAbilityLevel(move), Bind(this, done)));
}

void RosterSuperstarMoveUpgradeController::onMoveUpgradeCallBack(bool success)
{
    const int ssSpent = SS_TP.given, colorSpent = Color_TP.given;
    if (const Ptr<AbilityItem> move = mWrestler->GetAbility(Ability->GetID())) MoveTile->ability = Ability = move;
    const bool isOpen = bool(MoveInfoTile); // the answer may come after the player has left
    if (isOpen) Populate();
    if (!success) return;
    if (isOpen) Celebrate();
    Report(ssSpent, colorSpent);
}

static Routine CheerForAWhile(Ref<FigurePicture> figure)
{
    constexpr double kCheer = 2.5;
    figure->Play("Cheer");
    co_await Seconds(kCheer);
    if (figure) figure->Play("Stand");
}

void RosterSuperstarMoveUpgradeController::Celebrate()
{
    if (figure) figure->StartRoutine(CheerForAWhile(figure));
    if (MoveInfoTile->MoveTile()) MoveInfoTile->MoveTile()->StartLevelupVfx(mCurrentLevel, AbilityItem::GetAbilityLevelCap(*mWrestler));
    PlaySound(UpgradeSound);
}

void RosterSuperstarMoveUpgradeController::Report(int ssSpent, int colorSpent)
{
    LKAnalyticsManager::TrackSuperstarProgression(std::string(mWrestler->Form->GroupID()), prevAbilitiesLevel, prevSSTalent, prevSSLevel,
        mPrevStats, LKAnalyticsManager::SuperStarProgressionType::MOVE_UPGRADE, "");
    EntourageChange::ReportNewStrength(mWrestler);
    LKAnalyticsManager::SendAbilitySkillUpDataTrack(*Ability, Format("ss_tp_spent:{0}, colot_tp_spent:{1}", ssSpent, colorSpent));
}

void RosterSuperstarMoveUpgradeController::ShowAlreadyMaxPopup()
{
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::Get("!!Err_Ability_Max_Level_Title"), ZQXLocalization::Fill("!!ERR_CARD_MAX_LEVEL", Ability->Form->Name()), true);
}

void RosterSuperstarMoveUpgradeController::OnClickButtonEquip()
{
    UIManager::Instance()->QueuePush(
        "frontEnd_roster_move_equip", New<ScreenInfo>(ScreenInfo{{"wrestler", mWrestler}, {"ability", Ability}}));
}

// ---- Too few points: a class for the colour, and bags that hold some

// The match of a tour whose first prize are tokens of the colour: its boxes hold the points.
static Ptr<QuestData> FindClass(GemType color)
{
    const std::string token = "Token_" + std::string(NameOf(color)) + ":";
    for (const Ptr<ChapterData>& tour : ChapterDataManager::Instance().GetActiveLTEEvents(/*oneForEachBook=*/false, HomeHubType::Career))
        for (const Ptr<QuestData>& quest : tour->Quests())
            if (quest->FirstWinReward().starts_with(token)) return quest;
    return nullptr;
}

void RosterSuperstarMoveUpgradeController::OnClickClass()
{
    const Ref<DeepLinkManager> links = DeepLinkManager::Instance();
    const Ptr<QuestData> lesson = FindClass(ColorOf(*Ability));
    if (!links || !lesson || DeepLinkManager::IsJumping()) return;
    links->JumpToPvEChapter(lesson->Chapter(), std::string(lesson->ID), /*difficulty=*/0, /*openPreparation=*/false);
    links->StartDeepLinkJump(/*shade=*/true);
}

void RosterSuperstarMoveUpgradeController::UpdateNoPosterPanel(bool shown)
{
    if (!mNoPosterRootNode || (shown && mMaxLevel)) return;
    Switch(mNoPosterRootNode, shown);
    Switch(classButton, shown && FindClass(ColorOf(*Ability)));
    Switch(NOTP_Tile_Root, false);
    Switch(NOTP_Default_Tile_Root, shown);
    const Ref<GrabBagManager>& bags = GrabBagManager::Instance();
    if (!shown || !bags) return;
    if (std::ranges::all_of(GetListBagId(), [&](const std::string& id) { return bags->purchaseableGrabBags.Contains(id); }))
        return RequestPurchasableBagsCallback(true);
    Switch(NOTP_Default_Tile_Root, false);
    if (std::exchange(mGettingGrabBags, true)) return;
    bags->RequestPurchasableBags(
        GrabBagManager::RequestBagsFilter::Currency, Bind(this, &RosterSuperstarMoveUpgradeController::RequestPurchasableBagsCallback));
}

List<std::string> RosterSuperstarMoveUpgradeController::GetListBagId() const
{
    const MiscParams& params = MiscParams::Instance();
    const int color = TFUtils::GetGemTypeIndex(ColorOf(*Ability));
    const bool hasOwn = color >= 0 && color < int(std::size(params.GrabBagID_TP_Upsell));
    List<std::string> ids = {hasOwn ? params.GrabBagID_TP_Upsell[color] : params.NoTP_SellItem_ID};
    const List<int>& levels = params.GrabBagUpSell_TP_MoveLevel_Range_R35;
    if (!params.GrabBagUpSell_TP_Switch_Multiple_Offer || !hasOwn || levels.empty()) return ids;
    int step = 0;
    while (step < levels.Count() - 1 && levels[step] < mCurrentLevel) ++step;
    const List<std::string> byLevel = Split(params.GrabBagID_TP_Upsell_R35[color], ',');
    if (step < byLevel.Count() && !byLevel[step].empty()) ids.Add(byLevel[step]);
    return ids;
}

void RosterSuperstarMoveUpgradeController::RequestPurchasableBagsCallback(bool success)
{
    mGettingGrabBags = false;
    Empty(NOTP_Tile_Root);
    const bool hasOffers = success && GrabBagManager::Instance()->AddGrabBagSellPanelR37(
                                          Bind(this, &RosterSuperstarMoveUpgradeController::OnClickOfferTileCallback), NOTP_Tile_Root,
                                          GetListBagId(), {.scale = 0.9f, .hidesLimitCount = true});
    if (hasOffers) lastCurrentTP = SS_TP.has + Color_TP.has;
    Switch(NOTP_Tile_Root, hasOffers);
    Switch(NOTP_Default_Tile_Root, !hasOffers);
}

void RosterSuperstarMoveUpgradeController::OnClickOfferTileCallback(const Ptr<ActiveOfferInfo>& offer)
{
    const Ref<UIManager>& stack = UIManager::Instance();
    if (!offer || !offer->bagInfo || !stack->IsIdle() || stack->TryGetScreen<GrabBagModalScript>()) return;
    hideOnFocusLost = false;
    stack->QueuePush("frontEnd_grabBag", New<ScreenInfo>(ScreenInfo{{"grabbag", offer->bagInfo}}));
}

void RosterSuperstarMoveUpgradeController::OnClickNoTP() { BottomMenuController::Instance()->OnClickButton(MenuType::Gacha); }
