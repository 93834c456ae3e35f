#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "gacha/GachaEventData.h"
#include "store/vip/IScreenUnderSubscriptionScreen.h"
#include "superstars/Forward.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIScreen.h"

#include <array>

class AudioClip;
class Button;
class CanvasGroup;
class ClassTierInfoController;
class FigurePicture;
class PosterTileScript;
class RosterSuperstarDetailStatTileController;
class SubscriptionViewAllJQVS;
class UITabManager;

// Tells all about one superstar: what a poster recruits, or one that the player owns. "frontEnd_poster_detail", with
//
//     "poster"    Ptr<PosterData>, or "wrestler" Ptr<WrestlerItem>
//     "tab"       Tab; Moves without
//     "showCurrent" bool: his present values instead of the highest that he can reach
//     "showUpsellBanner" bool, default true; "loot_id" string: where to win him
//     "showSubPromotionBanner", "showSSManager", "showFindPoster" bool: another banner in its place
//     "multi_jqvs" bool, "jqvs_view_index" int: from the gallery of members' superstars; arrows lead to its others
//
// A source for each topic: the screen itself; PosterDetailStats; PosterDetailTabs.
class PosterManagementController : public UIScreen, public IScreenUnderSubscriptionScreen {
    COMPONENT(PosterManagementController, UIScreen)
public:
    ENUM_IN_CLASS(Tab, Moves = 0, Trainer, Links, Skin)
    ENUM_IN_CLASS(StatType, Talent = 0, MaxHealth, GemRed, GemBlue, GemBlack, GemGreen, GemYellow, GemPurple, CritGems, CritMoves,
        CritDMGGems, CritDMGMoves, DodgeGems, DodgeMoves, Moves)
    static constexpr size_t StatTypeCount = 15;
    using Stats = std::array<float, StatTypeCount>; // by StatType

    static void ShowPosterDetailsPopup(const Ptr<PosterData>& poster);

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void CloseScreen() override;
    void OnFocus() override;
    void HideOnPushSubscriptionScreen() override;
    void ShowOnCloseSubscriptionScreen() override;
    void OnEnabled() override;

    // ---- Buttons
    void OnClickGotoRoster();
    void OnClickGoToRosterManage();
    void OnClickGoToRosterFromMomentPoster();
    void OnClickMoreInfo();
    void OnclickFoundInPoster();
    void OnClickGoToLoot();
    void OnClickBioInfo();
    void BackToAboveLaterMenu();
    void OnClickLeftBtn() { ShowOtherOfGallery(mCurJQVSViewIndex - 1); }
    void OnClickRightBtn() { ShowOtherOfGallery(mCurJQVSViewIndex + 1); }

    void UpdateGoToLootBanner();
    void SetupSubPromotionBanner(bool showsMax);

    // ---- PosterDetailStats
    Stats GetStats(const Ptr<WrestlerItem>& wrestler) const;
    void PopulateStats();
    Ref<RosterSuperstarDetailStatTileController> GetTrainerStatTileAt(int index); // made when it is missing

    // ---- PosterDetailTabs
    void PopulateMoveList(const Ptr<WrestlerItem>& wrestler);
    void PopulateTrainerSkillList(const Ptr<WrestlerItem>& wrestler);
    void PopulateLinkList(const Ptr<WrestlerItem>& wrestler);
    void PopulateSkinList(const Ptr<WrestlerItem>& wrestler, const Ref<SceneObject>& boosts, const Ref<SceneObject>& skins);
    void ShowTab(int tab);

    // ---- Template
    Ref<SceneObject> DetailsRoot, DeepDetailsRoot; // the poster, then what it tells
    Ref<UITweenController> mPosterTransitionTween;
    Ref<FigurePicture> figure;
    Ref<Text> TextTalentRating, TextSSLevel, mHealthText, mSSName, mSSSubName, mTextClass, mTextSubClass, mTextEra, txtEntourage,
        levelTitle;
    Ref<Image> mHealthBarFill, mImageClass, mImageEra, entourageIcon, newRarityStar;
    Ref<Text> txtNewRarityStar;
    Ref<SceneObject> RarityStarGrid, InfoButtonRoot, mPosterTileRoot, mPosterTileTemplate, classTierTemplate;
    Ref<Transform> classTierParent;
    List<Ref<Image>> FrameBanners; // in the colour of the first move
    List<Ptr<Sprite>> entourageSprites;
    UIToolTipController::Config bioInfoConfig, statToolTipConfig;
    Ref<UITabManager> tabManager;
    List<Ref<SceneObject>> pages; // by tab
    Ref<MultiViewScrollerController> MoveScroller;
    Ref<SceneObject> TrainerSkillGroup, TrainerSkillTemplate, Objstatuslink, looksGroup, ObjContentLinksTile, ObjSkinBoost, SkinPosterTile,
        SkinBoostTile;
    Ref<SceneObject> statTileGroup, StatTileTemplate, movesToolTipTemplate;
    Ref<SceneObject> GoToLootBannerObject, ssManagerBanner, findPosterBanner, SubscriptionBanner, MoreInfoButton, GotoRosterButton;
    Ref<Text> GoToLootPrompt, GoToLootPromptTarget, DescriptionLabel;
    Ref<Button> GoToLootButton;
    Ref<SceneObject> mSubsBannerBG, mUnSubsSubsBannerBG; // of members and of others
    Ref<SceneObject> mArrowShowOtherJQVS, mTapToCloseLbl;
    Ref<CanvasGroup> mRootCanvasGroup;
    Ptr<AudioClip> clickSound;

private:
    void ReadBanners(const ScreenInfo& info);
    void FindSubject(const ScreenInfo& info);
    void ShowHeader();
    void ShowLevel();
    void ShowEntourage();
    void ShowNobody();
    Routine TurnPoster();
    void TurnOver();
    void ActiveArrowBtn();
    void ShowOtherOfGallery(int index);
    void LeaveGallery();
    void LeaveTo(const std::string& screen, Ptr<ScreenInfo> info = nullptr);
    void OnSubscriptionChanged(bool);
    void OnVipAnimationEnded();
    void ShowInfo(const Ref<RosterSuperstarDetailStatTileController>& tile, const std::string& text);

    Ptr<PosterData> currPoster;
    Ptr<WrestlerItem> currWrestler;
    Ref<PosterTileScript> mPosterTile;
    Ref<ClassTierInfoController> deepDetailClassTierInfo;
    Ptr<GachaEventData> loot_jump_event;
    std::string currLootKeyID, mSubsGroupID;
    bool showMax = true, showUpsellBanner = true, showSubPromotionBanner = false;
    Stats currStats{};
    List<Ref<RosterSuperstarDetailStatTileController>> statTiles, trainerStatTiles;
    List<Ptr<ScrollerDataBase>> mMoveList;
    RoutineHandle m_turning;
    Ptr<ScreenInfo> mScreenInfo; // from the gallery only
    Ref<SubscriptionViewAllJQVS> mSubsViewAllJQVS;
    int mCurJQVSViewIndex = 0;
};
