// RosterSuperstarHubController: the way up by posters and shards, and recruiting.
#include "analytics/LKAnalyticsTransaction.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSManager.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/hub/RosterSuperstarTokensRequirementController.h"
#include "superstars/hub/RosterUpsellBannerTile.h"
#include "superstars/hub/UpgradeRules.h"
#include "superstars/model/EvoParams.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/recruit/WrestlerRecruitSceneLoader.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/RarityStarTileScript.h"
#include "superstars/trainers/EntourageChange.h"
#include "tutorial/TutorialController.h"
#include "ui/lists/R29_Extensions.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/ProgressBar.h"
#include "ui/stack/GlobalBGScreenFadeController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"
#include "ui/UIButtonScale.h"

static constexpr float kCountDown = 0.5f; // seconds, of the shards that were paid

static Ptr<PosterData> PosterOfShardTarget(const WrestlerItem& superstar)
{
    return PosterDataManager::Instance().GetPosterThatRecruitWrestler(
        superstar.GetWrestlerIDWithSSGroupTierRarity(superstar.GetShardTargetRairity(), superstar.GetShardTargetTier()));
}

static int64_t ShardFuseCost(const WrestlerItem& superstar)
{
    return EvoParams::Instance().FuseUpByShardCostInSoftCurrency(superstar.GetShardTargetRairity(), superstar.GetShardTargetTier());
}

// ---- The buttons

bool RosterSuperstarHubController::CanFuse(const Ptr<PosterData>& poster, const WrestlerItem& superstar) const
{
    return poster || superstar.CanFuseOrRecruitByShard();
}

void RosterSuperstarHubController::UpdateFuseUpAndRecruitingButton()
{
    if (!mCurrentWrestler) return;
    Switch(FuseUpButton, false);
    Switch(buttonRecruitByShard, false);
    Switch(RecruitStuffs, !mCurrentWrestler->IsPlayerHas());
    Switch(shardQuanity, false);
    Empty(PosterSpawnPoint);
    if (mCurrentWrestler->IsPlayerHas()) ShowFuseControls(mCurrentWrestler->GetFusePoster());
    else ShowRecruitControls();
}

// A blocked button can be pressed: it says why.
void RosterSuperstarHubController::SetLook(const Ref<Button>& button, bool isBlocked) const
{
    const Ref<Image> picture = button->GetComponent<Image>();
    if (picture && fuseUpButtonSprites.Count() > int(isBlocked)) picture->SetSprite(fuseUpButtonSprites[isBlocked]);
}

static void ShowRow(const List<Ref<RarityStarTileScript>>& stars, bool shown)
{
    if (!stars.empty()) stars[0]->GetObject().GetParent()->SetActive(shown);
}

void RosterSuperstarHubController::ShowFuseControls(const Ptr<PosterData>& fusePoster)
{
    const WrestlerItem& superstar = *mCurrentWrestler;
    mFusePoster = fusePoster;
    canFuse = CanFuse(fusePoster, superstar);
    fuseByShard = false;
    Switch(FuseUpStuffs, canFuse);
    Switch(FuseUpButton, true);
    Switch(ButtonFuseByShard, true);
    Switch(ButtonFuse, false);
    superstar.SetShardProgressBar(*shardProgressBar, *FuseUpButton, *shardQuanityProgress, *shardQuanity, canFuse);
    R29_Extensions::SetRarityAndTier(fuseUpByShardStars, superstar.GetShardTargetRairity(), superstar.GetShardTargetTier());
    Write(FuseUpByShardSoftCurrencyText, ZQXLocalization::GetFormattedNumber(ShardFuseCost(superstar)));
    if (!canFuse) {
        ShowRow(fuseUpByShardStars, true);
        ShowRow(FuseUpRarityStars, false);
        SetLook(ButtonFuseByShard, true);
        return DisbaleFuseOrRecruitPoster();
    }

    fuseByShard = superstar.CanFuseOrRecruitByShard() &&
                  (!fusePoster || superstar.Form->SSGroup()->ShardTargetRarity() >= fusePoster->GetPosterIntRarityAndTier());
    if (fuseByShard) mFusePoster = PosterOfShardTarget(superstar);
    ShowRow(fuseUpByShardStars, fuseByShard);
    ShowRow(FuseUpRarityStars, !fuseByShard);
    const Ref<Button>& chosen = fuseByShard ? ButtonFuseByShard : ButtonFuse;
    Switch(ButtonFuseByShard, fuseByShard);
    Switch(chosen, true);
    SetLook(chosen, IsLockedBySubscription(superstar) || FactionInvasionManager_R28::IsWrestlerUsedInInvasion(superstar));

    if (!fusePoster) return;
    const Ptr<WrestlerData> target = fusePoster->WrestlerToRecruit();
    R29_Extensions::SetRarityAndTier(FuseUpRarityStars, target->Rarity(), target->Tier());
    Write(FuseUpCoinAmount, ZQXLocalization::GetFormattedNumber(UpgradeRules::FuseCost(*fusePoster)));
    RefreshPoster(fusePoster);
}

void RosterSuperstarHubController::ShowRecruitControls()
{
    const WrestlerItem& superstar = *mCurrentWrestler;
    const bool isEnough = superstar.CanFuseOrRecruitByShard();
    Switch(buttonRecruitByShard, true);
    SetLook(buttonRecruitByShard, !isEnough);
    superstar.SetShardProgressBar(*recruitShradProgressBar, /*colored=*/true);
    if (isEnough) {
        mFusePoster = PosterOfShardTarget(superstar);
        if (const Ptr<PosterData> held = superstar.GetRecruitPoster()) return RefreshPoster(held);
    }
    DisbaleFuseOrRecruitPoster();
}

// ---- Posters

Ref<PosterTileScript> RosterSuperstarHubController::MakePosterTile(const Ref<SceneObject>& parent, const Ptr<PosterData>& poster)
{
    Empty(parent);
    if (!parent || !ItemManager::HasInstance()) return nullptr;
    const auto reward = New<RewardEntry>(poster->ID, 1);
    const Ref<SceneObject> made = ItemManager::Instance()->PopulateItemPanel(parent, reward, {.posterMode = PosterTileMode::PosterReveal});
    const Ref<PosterTileScript> tile = made ? made->GetComponent<PosterTileScript>() : nullptr;
    if (tile) tile->OnClickCallback = Bind(this, &RosterSuperstarHubController::OnClickPoster);
    return tile;
}

void RosterSuperstarHubController::RefreshPoster(const Ptr<PosterData>& poster)
{
    MakePosterTile(PosterSpawnPoint, poster);
    Switch(m_recruitPoster, false);
}

Ref<SceneObject> RosterSuperstarHubController::UpdateWrestlerPoster(const Ptr<PosterData>& poster)
{
    if (!m_recruitPoster || !m_recruitPoster->Poster || m_recruitPoster->Poster->ID != poster->ID) {
        m_recruitPoster = MakePosterTile(mCurrentPosterSpawnRoot, poster);
        if (!m_recruitPoster) return nullptr;
        m_recruitPoster->SetActiveRarity(false);
        FillUpPosterImage = m_recruitPoster->PosterIcon;
    }
    Switch(m_recruitPoster, true);
    return &m_recruitPoster->GetObject();
}

void RosterSuperstarHubController::DisbaleFuseOrRecruitPoster()
{
    Empty(PosterSpawnPoint);
    if (const Ptr<PosterData> own = PosterDataManager::Instance().GetPosterThatRecruitWrestler(mCurrentWrestler->Form->ID))
        UpdateWrestlerPoster(own);
}

// ---- Fusing

void RosterSuperstarHubController::OnClickShard()
{
    using Requirement = RosterSuperstarTokensRequirementController;
    UIManager::Instance()->QueuePush(
        Requirement::PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{Requirement::Info_Current_Wrestler, mCurrentWrestler},
                                      {Requirement::Info_Upsell_Type, Requirement::UpsellType::ShardRequirement}}));
}

void RosterSuperstarHubController::OnClickFuseUp()
{
    if (IsLockedBySubscription(*mCurrentWrestler)) return OfferSubscription();
    if (!TopScreenIfHub()) return;
    if (!canFuse) return OnClickShard();
    const WrestlerItem& superstar = *mCurrentWrestler;
    if (UpgradeRules::ShowIfFusingIsDenied(superstar)) return;
    const Callback<> confirmed = Bind(this, &RosterSuperstarHubController::OnFuseUpConfirmed);
    if (!fuseByShard) {
        mFuseCost = UpgradeRules::FuseCost(*mFusePoster);
        return UpgradeRules::AskToFuse(superstar, *mFusePoster, confirmed);
    }
    mFuseCost = ShardFuseCost(superstar);
    const Ref<SimplePopupController> popups = SimplePopupController::Instance();
    if (PlayerInfoScript::Resources().SoftCurrency() < mFuseCost) return popups->ShowNotEnoughSoftCurrencyLong("", mFuseCost, true);
    std::string target =
        ZQXLocalization::FillTag("!!ROSTER_ENHANCE_RARITY_INFO", "<star_count>", std::to_string(superstar.GetShardTargetRairity()));
    target = ReplaceAll(target, "<tier>", WrestlerTIerExtensions::ToLocalizedString(superstar.GetShardTargetTier()));
    popups->ShowPurchasePrompt(ZQXLocalization::Get("!!FUSE_UP"),
        ZQXLocalization::Fill(
            "!!R29_SHARD_FUSE_UP_TEXT", superstar.Form->Name(), superstar.GetAmountOfShardToFuseOrRecruit(), mFuseCost, target),
        confirmed);
}

void RosterSuperstarHubController::OnFuseUpConfirmed()
{
    if (!mFusePoster) return;
    m_report = UpgradeReport(*mCurrentWrestler);
    m_beforeFusing = mCurrentWrestler;
    const Ptr<PosterData> converted = fuseByShard ? mCurrentWrestler->GetFusePoster() : nullptr;
    // The new superstar comes by an event, before the callback; that only has to hear of failures.
    const MessageCallback answered = Bind(this, [](RosterSuperstarHubController& self, bool success, const Value&) {
        if (success) return;
        self.m_beforeFusing = nullptr;
        UpgradeRules::HideBanner(nullptr);
    });
    if (const Ref<EvoSequenceController> sequence = EvoSequenceController::Instance()) sequence->isFuseByShard = fuseByShard;
    UpgradeRules::Send(EvoSequenceMode::Fuse,
        fuseByShard ? Multiplayer::ShardFusingUpSS(std::string(mCurrentWrestler->Form->GroupID()), answered)
                    : Multiplayer::FuseWrestler(std::string(mFusePoster->ID), answered),
        converted);
    if (fuseByShard) RefreshPoster(mFusePoster);
}

void RosterSuperstarHubController::onFuseWrestlerUpdateCallBack(bool success, const Ptr<WrestlerItem>& fused)
{
    const Ptr<WrestlerItem> before = std::exchange(m_beforeFusing, nullptr);
    if (!success || !before) return; // somebody else has fused
    if (fuseByShard) {
        CountShardsDown(before->SS_TP_Pool, fused->SS_TP_Pool);
        if (const Ref<RosterInventoryController> roster = FindOnStack<RosterInventoryController>()) roster->SetNewSSAfterFuseUp(fused);
    }
    UpgradeRules::MarkNewPlaces(*before, *fused);
    UpgradeRules::FillManagedSlot(mPanelFrom, ManagingSlot, fused);

    m_report.SendLevelUp(fused, UpgradeReport::Kind::FUSE, mFuseCost);
    m_report.SendProgression(*fused, UpgradeReport::Kind::FUSE);
    EntourageChange::ReportNewStrength(fused);
    UpgradeRules::HideBanner([before, fused] { UpgradeRules::Celebrate(before, fused, EvoSequenceMode::Fuse); });
}

void RosterSuperstarHubController::CountShardsDown(int before, int after)
{
    const auto start = float(before), end = float(after);
    if (start <= end) return shardProgressBar->SetFillAmount(0);
    Tween::Number(start, end, kCountDown, Bind(this, [start, end](RosterSuperstarHubController& self, float now) {
        self.shardProgressBar->SetText(Grouped(ToInt(now)));
        self.shardProgressBar->SetFillAmount((now - end) / (start - end));
    }));
}

// He has been recruited: what that took runs out of the bar.
void RosterSuperstarHubController::CountRecruitShardsDown(int before)
{
    const float start = float(before), end = float(mCurrentWrestler->GetAmountOfShard());
    if (start <= end) return; // a poster has brought him
    Tween::Number(start, end, kCountDown, Bind(this, [start, end](RosterSuperstarHubController& self, float now) {
        self.recruitShradProgressBar->SetText(Grouped(ToInt(now)));
        self.recruitShradProgressBar->SetFillAmount((now - end) / (start - end));
    }));
}

// ---- For the sequence that celebrates

Routine RosterSuperstarHubController::QuickHideHub(bool hide)
{
    const Ref<UITweenController> tween = hide ? QuickHideAllTween : QuickShowAllTween;
    PlayTween(tween);
    if (tween) co_await Until([tween] { return !tween || !tween->AnyTweenPlaying(); });
    if (!hide && EvoSequenceController::IsActive()) EvoSequenceController::Instance()->CleanupAfterSequence();
}

Vector3 RosterSuperstarHubController::PosterSpawnPos() const { return PosterSpawnPoint->GetTransform().GetPosition(); }

Routine RosterSuperstarHubController::FinishEvoEnhanceSequence()
{
    co_await Until([] { return !EvoSequenceController::IsActive(); });
    if (!mCurrentWrestler) co_return;
    if (const Ptr<WrestlerItem> owned = PlayerInfoScript::Resources().GetWrestlerFromGroupId(mCurrentWrestler->Form->GroupID()))
        mCurrentWrestler = owned;
    UpdateWrestler();
}

// ---- Recruiting

void RosterSuperstarHubController::OnClickRecruitByShard()
{
    if (IsLockedBySubscription(*mCurrentWrestler)) return OfferSubscription();
    if (!TopScreenIfHub()) return;
    if (!mCurrentWrestler->CanFuseOrRecruitByShard()) return OnClickShard();
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    if (stage && !stage->IsModelLoadingDone) return;
    if (const Ref<RosterInventoryController> roster = FindOnStack<RosterInventoryController>())
        roster->RecruitWrestler(mCurrentWrestler->Form);
    else RecruitWrestlerByShard(mCurrentWrestler->Form);
}

void RosterSuperstarHubController::RecruitWrestlerByShard(const Ptr<WrestlerData>& wrestler)
{
    LKResourceData& resources = PlayerInfoScript::Resources();
    mRecruitedPoster = nullptr;
    for (const auto& [poster, count] : resources.Posters)
        if (count > 0 && poster->WrestlerToRecruit() == wrestler) mRecruitedPoster = poster;
    if (!mRecruitedPoster) mRecruitedPoster = PosterDataManager::Instance().GetPosterThatRecruitWrestler(wrestler->ID);
    if (!mRecruitedPoster) return;
    if (TutorialController::IsFTUEComplete()) {
        const bool byShards = wrestler->SSGroup()->ShardTargetRarity() >= mRecruitedPoster->GetPosterIntRarityAndTier();
        return resources.RecruitWrestlerR49(
            std::string(mRecruitedPoster->ID), Bind(this, &RosterSuperstarHubController::WrestlerRecruitedCallBack), byShards);
    }
    const Ptr<LKAnalyticsTransaction> why = LKAnalyticsTransaction::Make("progression", "Superstar Recruit", {});
    const auto recruit = New<WrestlerItem>(wrestler, 0);
    recruit->IsPlayerOwned = true;
    resources.AddWrestlerLocal(recruit, why);
    resources.RemovePosterLocal(mRecruitedPoster, 1, why);
    WrestlerRecruitedCallBack(true, {});
}

void RosterSuperstarHubController::WrestlerRecruitedCallBack(bool success, const Value&)
{
    if (!success) return;
    const auto finish = [](RosterSuperstarHubController& self) {
        if (!Ref(&self)) return;
        self.OnFocus(); // the superstar is the player's now
        self.OnRecruitByShardSuccess();
    };
    WrestlerRecruitSceneLoader::Reveal(mRecruitedPoster, /*isTriggerFromOpenGacha=*/false, Bind(this, finish));
    if (!SCSManager::HasInstance()) return;
    SCSManager::TrackSSCount();
    SCSManager::UpdateSCSData();
}

void RosterSuperstarHubController::OnRecruitByShardSuccess()
{
    ShowArrows(true);
    R29_OnNotHaveRoster();
}
