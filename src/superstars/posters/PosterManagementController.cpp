#include "superstars/posters/PosterManagementController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/GachaManager.h"
#include "items/InventoryItem.h"
#include "items/posters/MomentPosterDetailController_R57.h"
#include "store/StoreEvents.h"
#include "store/vip/gallery/SubscriptionViewAllJQVS.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/room/VipRoomPopupController.h"
#include "store/vip/SubscriptionGroupData.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/hub/RosterSuperstarDetailStatTileController.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/ClassTierInfoController.h"
#include "superstars/tiles/EraAndStableTileScript.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "superstars/trainers/GlobalMentorDeeplinkData.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static const ScreenFacts s_facts("frontEnd_poster_detail",
    {.menus = {MenuType::Poster_Detail}, .barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(PosterManagementController)
{
    TEMPLATE("Prefabs/frontEnd_poster_detail");
    FIELDS(DetailsRoot, DeepDetailsRoot, mPosterTransitionTween, figure, TextTalentRating, TextSSLevel, mHealthText, mSSName, mSSSubName,
        mTextClass, mTextSubClass, mTextEra, txtEntourage, mHealthBarFill, mImageClass, entourageIcon, RarityStarGrid, mPosterTileRoot,
        mPosterTileTemplate, entourageSprites, tabManager, pages, MoveScroller, TrainerSkillGroup, TrainerSkillTemplate, Objstatuslink,
        ObjContentLinksTile, ObjSkinBoost, SkinPosterTile, SkinBoostTile, statTileGroup, StatTileTemplate)
    OPTIONAL_FIELDS(levelTitle, mImageEra, looksGroup, newRarityStar, txtNewRarityStar, InfoButtonRoot, classTierTemplate, classTierParent,
        FrameBanners, movesToolTipTemplate, GoToLootBannerObject, ssManagerBanner, findPosterBanner, SubscriptionBanner, MoreInfoButton,
        GotoRosterButton, mSubsBannerBG, mUnSubsSubsBannerBG, mArrowShowOtherJQVS, mTapToCloseLbl, GoToLootPrompt, GoToLootPromptTarget,
        DescriptionLabel, GoToLootButton, mRootCanvasGroup, clickSound)
    BUTTONS(OnClickGotoRoster, OnClickGoToRosterManage, OnClickGoToRosterFromMomentPoster, OnClickMoreInfo, OnclickFoundInPoster,
        OnClickGoToLoot, OnClickBioInfo, BackToAboveLaterMenu, OnClickLeftBtn, OnClickRightBtn)
    OPERATIONS(ShowTab)
}

void PosterManagementController::ShowPosterDetailsPopup(const Ptr<PosterData>& poster)
{
    UIManager::Instance()->QueuePush("frontEnd_poster_detail", New<ScreenInfo>(ScreenInfo{{"poster", poster}}));
}

// ---- Opening

void PosterManagementController::Setup()
{
    mPosterTile = Instantiate(mPosterTileTemplate, mPosterTileRoot)->GetComponentBelow<PosterTileScript>(Inactive::Include);
    for (size_t i = 0; i < StatTypeCount; i++)
        statTiles.Add(Instantiate(StatTileTemplate, statTileGroup)->GetComponent<RosterSuperstarDetailStatTileController>());
}

Routine PosterManagementController::PushRoutine(Ptr<ScreenInfo> info)
{
    if (!info) info = New<ScreenInfo>();
    mScreenInfo = info->KeyExists("multi_jqvs") ? info : nullptr;
    for (const Ref<SceneObject>& part : {mArrowShowOtherJQVS, mTapToCloseLbl}) Switch(part, false);
    showMax = !info->TryGet<bool>("showCurrent");
    FindSubject(*info);
    ReadBanners(*info);
    Switch(DetailsRoot, true);
    Switch(DeepDetailsRoot, true);
    co_await NextFrame(); // its list and its tabs are there now
    Switch(InfoButtonRoot, bool(currWrestler));
    if (currPoster) mPosterTile->Populate(currPoster);
    Switch(mPosterTile, bool(currPoster));

    if (currWrestler) {
        ShowHeader();
        PopulateMoveList(currWrestler);
        PopulateTrainerSkillList(currWrestler);
        PopulateLinkList(currWrestler);
        PopulateStats();
        ShowEntourage();
    } else ShowNobody();
    const int tab = info->TryGet<int>("tab");
    if (tabManager) tabManager->OnClickTab(tab, /*suppressEvent=*/true);
    ShowTab(tab);
    Switch(DeepDetailsRoot, false);
    m_turning.Stop();
    m_turning = StartRoutine(TurnPoster());
    co_await UIScreen::PushRoutine(info);
}

// A poster names a row, of which a superstar is made. Without a poster the first one that recruits the superstar is shown.
void PosterManagementController::FindSubject(const ScreenInfo& info)
{
    currPoster = info.TryGet<Ptr<PosterData>>("poster");
    currWrestler = info.TryGet<Ptr<WrestlerItem>>("wrestler");
    if (currPoster) {
        const Ptr<WrestlerData> recruit = currPoster->WrestlerToRecruit();
        currWrestler = recruit ? New<WrestlerItem>(recruit, 0) : nullptr;
    } else if (currWrestler) currPoster = PosterDataManager::Instance().GetPoster(currWrestler->Form->ID);
}

Routine PosterManagementController::TurnPoster()
{
    if (currPoster && currWrestler) co_await Seconds(0.5);
    if (currWrestler && mPosterTransitionTween) mPosterTransitionTween->PlayWithCallback(Bind(this, &PosterManagementController::TurnOver));
    else TurnOver();
}

void PosterManagementController::TurnOver()
{
    Switch(DetailsRoot, !currWrestler);
    Switch(DeepDetailsRoot, bool(currWrestler));
    if (currWrestler) ActiveArrowBtn();
}

// ---- The gallery of members' superstars

void PosterManagementController::ActiveArrowBtn()
{
    mSubsViewAllJQVS = mScreenInfo ? As<SubscriptionViewAllJQVS>(UIManager::Instance()->UnderTopScreen()) : nullptr;
    if (!mSubsViewAllJQVS) return;
    mCurJQVSViewIndex = mScreenInfo->TryGet<int>("jqvs_view_index");
    for (const Ref<SceneObject>& part : {mArrowShowOtherJQVS, mTapToCloseLbl}) Switch(part, true);
}

void PosterManagementController::ShowOtherOfGallery(int index)
{
    mCurJQVSViewIndex = index;
    CloseScreen();
    if (mSubsViewAllJQVS) mSubsViewAllJQVS->OnShowOtherJQVS(index);
}

// With all that lies between it and the home.
void PosterManagementController::LeaveGallery()
{
    if (const Ref<SubscriptionViewAllJQVS> gallery = As<SubscriptionViewAllJQVS>(UIManager::Instance()->PendingTopScreen()))
        gallery->OnClickGotoRoster();
    if (MainMenuController::HasInstance()) PlayTween(MainMenuController::Instance()->HideTween);
    if (const Ref<VipRoomPopupController> room = FindOnStack<VipRoomPopupController>()) PlayTween(room->OutroTween);
}

void PosterManagementController::OnFocus()
{
    if (!showSubPromotionBanner) PlayTween(IntroTween);
    UIScreen::OnFocus();
}

void PosterManagementController::CloseScreen()
{
    m_turning.Stop();
    if (const Ref<MomentPosterDetailController_R57> moment = FindOnStack<MomentPosterDetailController_R57>()) Switch(moment, true);
    UIScreen::CloseScreen();
    if (const Ref<SubscriptionViewAllJQVS> gallery = As<SubscriptionViewAllJQVS>(UIManager::Instance()->PendingTopScreen()))
        gallery->PlayVipRoomTween();
}

// ---- Who he is

void PosterManagementController::ShowHeader()
{
    const WrestlerData& row = *currWrestler->Form;
    if (figure) figure->SetLook(FighterLook::Of(*currWrestler));
    Write(mSSName, row.Name());
    Write(mSSSubName, row.Title());
    Write(mTextClass, currWrestler->GetClassName());
    Write(mTextSubClass, currWrestler->GetSubclassName());
    if (mImageClass) mImageClass->SetSprite(currWrestler->GetClassGemSprite());
    EraAndStableTileScript::ShowGroups(row, "Era", mTextEra, mImageEra);
    WrestlerTileScript::SetRarityStars(currWrestler, RarityStarGrid->Children(), newRarityStar, txtNewRarityStar, RarityStarGrid);
    ShowLevel();
    if (!deepDetailClassTierInfo && classTierTemplate && classTierParent)
        deepDetailClassTierInfo = ClassTierInfoController::Make(classTierTemplate, classTierParent);
    if (deepDetailClassTierInfo) deepDetailClassTierInfo->SetClassTierDisplayInfo(row.SSGroup());
}

void PosterManagementController::ShowLevel()
{
    Write(levelTitle, ZQXLocalization::Get(showMax ? "!!MAX_LV" : "!!LEVEL"));
    if (showMax) {
        const auto best = New<WrestlerItem>(currWrestler->Form, 0);
        Write(TextTalentRating, Grouped(best->MaxOutWrestler()));
        Write(TextSSLevel, Grouped(currWrestler->MaxLevel()));
        Write(mHealthText, ZQXLocalization::GetFormattedNumber(currWrestler->Form->MaxHP()));
        if (mHealthBarFill) mHealthBarFill->SetFillAmount(1);
        return;
    }
    const int health = currWrestler->GetCurrentHP(), full = currWrestler->HP();
    Write(TextTalentRating, Grouped(currWrestler->Talent()));
    Write(TextSSLevel, Grouped(currWrestler->Level()) + " / " + Grouped(currWrestler->MaxLevel()));
    Write(mHealthText, ZQXLocalization::GetFormattedNumber(health) + " / " + ZQXLocalization::GetFormattedNumber(full));
    if (mHealthBarFill) mHealthBarFill->SetFillAmount(full > 0 ? float(health) / float(full) : 1);
}

void PosterManagementController::ShowEntourage()
{
    static constexpr const char* kNames[] = {"!!R49_ENTOURAGE_NAME_TRAINER", "!!R49_ENTOURAGE_NAME_COACH", "!!R49_ENTOURAGE_NAME_MENTOR"};
    static constexpr const char* kTabs[] = {"!!R49_ENTOURAGE_NAME_TRAINER", "!!BUTTON_COACH", "!!EM_BUTTON_MENTOR"};
    const size_t kind = size_t(std::clamp(int(currWrestler->GetEntourageType()), 0, 2));
    if (entourageIcon && kind < entourageSprites.size()) entourageIcon->SetSprite(entourageSprites[kind]);
    Write(txtEntourage, ToUpper(ZQXLocalization::Get(kNames[kind])));
    if (tabManager) tabManager->ChangeButtonText(int(Tab::Trainer), ZQXLocalization::Get(kTabs[kind]));
}

// The poster of training points: there is only its picture.
void PosterManagementController::ShowNobody()
{
    for (const Ref<Text>& text : {TextTalentRating, TextSSLevel, mHealthText}) Write(text, "-");
    Switch(RarityStarGrid, false);
    if (!currPoster) return;
    Write(mSSName, InventoryItem(currPoster).GetItemName());
    for (const Ref<Image>& banner : FrameBanners)
        if (banner) banner->SetColor(currPoster->GetPosterColorForText());
}

void PosterManagementController::OnClickBioInfo()
{
    if (currWrestler && InfoButtonRoot)
        UIToolTipController::Instance()->Show(InfoButtonRoot, bioInfoConfig, ZQXLocalization::Get(currWrestler->Form->Bio()), 202);
}

// ---- Banners: one at most

void PosterManagementController::ReadBanners(const ScreenInfo& info)
{
    const bool managed = info.TryGet<bool>("showSSManager"), found = !managed && info.TryGet<bool>("showFindPoster");
    showUpsellBanner = !managed && !found && (!info.KeyExists("showUpsellBanner") || info.Get<bool>("showUpsellBanner"));
    showSubPromotionBanner = !managed && !found && info.TryGet<bool>("showSubPromotionBanner");
    Switch(ssManagerBanner, managed);
    Switch(findPosterBanner, found);
    Switch(SubscriptionBanner, showSubPromotionBanner);
    if (showSubPromotionBanner) SetupSubPromotionBanner(showMax);

    currLootKeyID = info.TryGet<std::string>("loot_id");
    UpdateGoToLootBanner();
    if (!currLootKeyID.empty() && !GachaManager::Exist(currLootKeyID))
        GachaManager::GetGachaDetails(
            Bind(this, [](PosterManagementController& self, bool, const Value&) { self.UpdateGoToLootBanner(); }));
}

void PosterManagementController::UpdateGoToLootBanner()
{
    loot_jump_event = nullptr;
    const auto isShown = [this](const GachaEventData& event) {
        return event.ID == currLootKeyID && event.ID != MiscParams::Instance().GachaEventPremiumTutorialID && event.ID != "VictoryGacha" &&
               event.ID != "DailyGacha";
    };
    for (const Ptr<GachaEventStatus>& status :
        currLootKeyID.empty() ? List<Ptr<GachaEventStatus>>() : GachaEventDataManager::Instance().GetCurrentEvents())
        if (!loot_jump_event && status->Event && isShown(*status->Event)) loot_jump_event = status->Event;
    if (loot_jump_event) {
        const bool owned = currWrestler && PlayerInfoScript::Resources().GetWrestlerBySSGroupID(currWrestler->Form->GroupID());
        Write(GoToLootPrompt,
            currWrestler ? ZQXLocalization::Get(owned ? "!!GACHA_UPSELL_CHANCE_TO_GET_TP" : "!!GACHA_UPSELL_CHANCE_TO_GET") : "");
        Write(GoToLootPromptTarget, ZQXLocalization::Get(loot_jump_event->Name));
    }
    Switch(GoToLootBannerObject, loot_jump_event && showUpsellBanner);
    Switch(GoToLootButton, loot_jump_event && GachaManager::Exist(loot_jump_event->ID));
    if (!GoToLootBannerObject) return;
    const List<Ref<SceneObject>> banners{GoToLootBannerObject, ssManagerBanner, findPosterBanner, SubscriptionBanner};
    Switch(GoToLootBannerObject->GetParent(), banners.Any([](const auto& banner) { return banner && banner->IsActiveItself(); }));
}

void PosterManagementController::OnClickGoToLoot()
{
    if (!loot_jump_event) return;
    if (const Ref<MomentPosterDetailController_R57> moment = FindOnStack<MomentPosterDetailController_R57>()) Switch(moment, false);
    if (!GachaManager::Exist(loot_jump_event->ID)) return;
    PlayTween(OutroTween);
    GachaManager::OpenDetails(loot_jump_event);
}

void PosterManagementController::SetupSubPromotionBanner(bool showsMax)
{
    Switch(GotoRosterButton, !showsMax);
    Switch(MoreInfoButton, showsMax);
    Switch(mSubsBannerBG, !showsMax);
    Switch(mUnSubsSubsBannerBG, showsMax);
    if (!currWrestler) return;
    mSubsGroupID = currWrestler->Form->JqvsSubsGroupID();
    const Ptr<SubscriptionGroupData> group = SubscriptionGroupDataManager::Instance().GetData(mSubsGroupID);
    Write(DescriptionLabel,
        showsMax ? ZQXLocalization::Fill("!!R32_SUBS_SUBSRIPTION_REQUIRED", group ? ZQXLocalization::Get(group->Name) : std::string())
                 : ZQXLocalization::Fill("!!R32_SUBS_GO_AND_MANAGE", currWrestler->Form->SSGroup()->Name()));
}

void PosterManagementController::OnSubscriptionChanged(bool)
{
    if (!showSubPromotionBanner || !currWrestler) return;
    if (const Ptr<PlayerSubsData> subscription = PlayerInfoScript::Subscriptions().GetPlayerSubsData(currWrestler->Form->JqvsSubsGroupID()))
        SetupSubPromotionBanner(!subscription->IsSubscriber());
}

// ---- Ways from here

void PosterManagementController::LeaveTo(const std::string& screen, Ptr<ScreenInfo> info)
{
    CloseScreen();
    UIManager::Instance()->QueuePush(screen, std::move(info));
}

void PosterManagementController::OnClickGotoRoster()
{
    LeaveGallery();
    LeaveTo("frontEnd_roster_default");
}

// Whoever still waits as a poster is recruited from the roster.
void PosterManagementController::OnClickGoToRosterManage()
{
    if (!currWrestler) return;
    for (const auto& [poster, count] : PlayerInfoScript::Resources().Posters) {
        const Ptr<WrestlerData> recruit = count > 0 ? poster->WrestlerToRecruit() : nullptr;
        if (recruit && recruit->GroupID() == currWrestler->Form->GroupID()) return OnClickGotoRoster();
    }
    LeaveGallery();
    LeaveTo("frontEnd_roster_ss", New<ScreenInfo>(ScreenInfo{{"wrestler", currWrestler}}));
}

void PosterManagementController::OnClickGoToRosterFromMomentPoster()
{
    if (!currWrestler) return;
    CloseScreen();
    UIManager::Instance()->StartRoutine(
        GlobalMentorDeeplinkDataManager::CoMoveToSSManageUI(currWrestler, /*fromCollection=*/false, /*isAlone=*/true));
}

void PosterManagementController::OnClickMoreInfo()
{
    if (mSubsGroupID.empty()) return;
    SubscriptionOfferDetailController_r32::Open(mSubsGroupID);
    if (const Ref<VipRoomPopupController> room = FindOnStack<VipRoomPopupController>()) PlayTween(room->OutroTween);
}

void PosterManagementController::OnclickFoundInPoster()
{
    if (currWrestler) LeaveTo("found_in_popup_r57", New<ScreenInfo>(ScreenInfo{{"poster_info", currWrestler}}));
}

void PosterManagementController::BackToAboveLaterMenu() { Back(); }

// ---- Subscriptions

void PosterManagementController::OnEnabled()
{
    UIScreen::OnEnabled();
    Follow(this, ICMultiplayerEvent::onUpdateSubscriptionData, &PosterManagementController::OnSubscriptionChanged);
    Follow(this, ICMultiplayerEvent::didFinishSubVipAnimation, &PosterManagementController::OnVipAnimationEnded);
}

void PosterManagementController::OnVipAnimationEnded()
{
    if (showSubPromotionBanner) StartRoutine(CloseWhenOnTop(this)); // the pages above it tell first what has been bought
}

void PosterManagementController::HideOnPushSubscriptionScreen()
{
    if (mRootCanvasGroup) {
        mRootCanvasGroup->SetAlpha(0);
        mRootCanvasGroup->SetCatchesTouches(false);
        mRootCanvasGroup->SetInteractable(false);
    }
    PlayTween(OutroTween);
}

void PosterManagementController::ShowOnCloseSubscriptionScreen()
{
    if (mRootCanvasGroup) {
        mRootCanvasGroup->SetAlpha(1);
        mRootCanvasGroup->SetCatchesTouches(true);
        mRootCanvasGroup->SetInteractable(true);
    }
    PlayTween(IntroTween);
}
