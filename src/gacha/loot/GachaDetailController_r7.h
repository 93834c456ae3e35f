#pragma once
#include "engine/core/Map.h"
#include "engine/core/Value.h"
#include "gacha/loot/ChangingPicture.h"
#include "gacha/opening/ButtonSet.h"
#include "ui/stack/UIScreen.h"

class Button;
class CanvasGroup;
class CurrencyData;
class GachaEventStatus;
class GachaFeaturedItem;
class GachaStarRangeController;
class Image;
class RewardEntry;
class SkinData;
class SSPreviewController;
class Transform;
class UICSSBonusIconLootStoreController_R44;
class WrestlerItem;
class ZQXText;
struct GachaDetailInfo;

// The page of one event in loot: whom it brings, what it costs, and the pulls.
//
//     QueuePush("frontEnd_gacha_details", New<ScreenInfo>(ScreenInfo{{"eventStatus", status}, {"eventInfo", details}}));
//
// A source file for each topic: the headings below are their names.
class GachaDetailController_r7 : public UIScreen {
    COMPONENT(GachaDetailController_r7, UIScreen)
public:
    ENUM_IN_CLASS(PullOptionTypeUI, Guaranteed = 0, HasAlternate, HasNotAlternate_HasMulti, HasNotAlternate_HasNotMulti)

    // ---- GachaDetailController_r7: coming and going, packs
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void Back() override;
    void OnFocus() override;
    void OnLostFocus() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    std::string EventName() const; // a text key; empty without an event
    void Refresh();                // what has changed since the player left
    void OnCurrencyGachaGetClicked(int index);
    void OnClickInfoButton();
    void OpenUpsell();

    // ---- GachaBonusItems: what a pull brings on top
    void ForceExpandBonusLayout();
    void ForceCollapseBonusLayout();

    // ---- GachaShowcase: whom the event advertises
    void OnTapFeaturedSS();
    void OnClickOpenMovesPreview();

    bool NeedRefresh = false; // at the next focus

    // ---- Parts of the template

    List<ButtonSet> GachaCurrencyButtons;
    Ref<SceneObject> CountdownTimer;
    Ref<ZQXText> CountdownTimerText, LeagueText;
    Ref<GachaStarRangeController> StarRange;
    Ref<SceneObject> CollapseBonusBox, ExpandBonusBox; // each with a canvas group
    List<Ref<Transform>> lstCollapsePrizeTileLayout;   // one for each number of prizes, from 1
    Ref<Transform> ExpandPrizeTileSpawnPoint;
    List<Ref<ZQXText>> BonusConditionText;
    Ref<Button> contextualUpsellButton;
    Ref<Image> upsellCurrencyIcon;
    List<Ref<Image>> upsellCurrencyDoubleIcons; // two, in its place when both are sold
    Ref<ZQXText> upsellText, availableCurrency;
    Ref<Image> bgFade; // with a canvas group
    Ref<UICSSBonusIconLootStoreController_R44> mCSSRBEController;

    Ref<::SSPreviewController> SSPreviewController;
    Ref<SceneObject> SSPreviewRootNode, SSPreviewTitle, SSDetailButton;
    Ref<UITweenController> SSHideTween, SSShowTween;
    float SSPreviewWaitTime = 6;      // s
    List<Ref<SceneObject>> Quadrants; // for the first feature, and for the others
    Ref<SceneObject> prefabQuadrant_1_4, prefabQuadrant_2_4;
    Ref<SceneObject> BeltPreviewRootNode;
    Ref<UITweenController> BeltHideTween, BeltShowTween;
    float BeltPreviewWaitTime = 5; // s
    Ref<Image> StrapImage;
    Ref<ZQXText> StrapName, StrapDescription;
    Ref<SceneObject> Illustration;
    Ref<Image> IllustrationImage;
    Ref<SceneObject> bestPrizes, bestPrizesRow, bestPrizeTemplate; // while nobody is advertised

private:
    void TakeInfo(const ScreenInfo& info);
    void Populate();
    void RefreshPresentation();
    void PopulateCountdown();
    void PopulateStarRange();
    void ReleaseCurrencyLock();

    PullOptionTypeUI GetPullOptionTypeUI() const;
    void PopulateGachaPackButtons();
    void PopulatePack(const Ptr<ButtonSet>& pack, PullOptionTypeUI type);
    void PopulateDiscount(ButtonSet& pack, float discount) const;
    void PopulateGuarantee(ButtonSet& pack) const;
    void PopulateGachaTokenButtons(const Ptr<ButtonSet>& pack);
    void SetGachaTokenButtonParameter(ButtonSet& pack, int pulls);
    void ShowPack(ButtonSet& pack, bool canPress);
    void PopulateContextualUpsellButton();
    void OnGachaGetClicked(int index);
    void OnOpenGacha(bool success, const Value& reply);
    Routine ContinueAfterUpsell();

    void PopulateBonusItems();
    void MakeBonusTiles();
    void FillCollapsedRow();
    void ListenToBonusTile(SceneObject& tile, const Ptr<RewardEntry>& reward);
    void SwitchBonusBox(bool collapses, float delay);
    Routine SwitchBonusLayout(bool collapses, float delay);
    Routine FadeBonusBoxes(bool collapses);

    // The featured superstars come first, then the belts.
    void FindFeatured();
    void BuildShowcase();
    void ShowFeatured(int place);
    void ShowSuperstar(const GachaFeaturedItem& featured);
    void ShowBelt(int index);
    void ShowIllustration();
    void ShowBestPrizes();
    void PopulateQuadrant(const Ptr<GachaFeaturedItem>& featured, int feature);
    Ptr<SkinData> FindSkinWith(std::string_view posterID) const;
    Ptr<GachaFeaturedItem> GetCurrentFeaturedItem() const; // none while a belt is shown
    bool IsFocusRootUp() const;
    Routine Showcase();
    void InterruptShowcase();
    void RestartShowcase();
    Routine FadeToMovePreview();

    Ptr<GachaEventStatus> mGachaEventStatus;
    Ptr<GachaDetailInfo> mGachaDetailInfo;
    List<Ptr<ButtonSet>> m_packs;
    Ptr<ButtonSet> mCurrentButtonSet; // of the pull under way
    bool isOpened = false;            // something was pulled here
    RoutineHandle CR_ContinueAfterUpsell;

    std::string m_bonusEvent; // whose prizes the tiles show
    List<Ptr<RewardEntry>> m_bonusItems;
    bool isCollapseBonus = false;
    RoutineHandle CR_SwitchLayout;

    List<Ptr<GachaFeaturedItem>> m_featured; // those that can be recruited
    int m_shown = 0;                         // counts superstars and belts
    bool NeedStartSSPreview = false;         // it was interrupted
    RoutineHandle CR_SSPreviewSequence, CR_FadeToMovePreview;
    bool m_fades = false;   // into the preview of moves, above the bars
    int m_sortingOrder = 0; // before
    ChangingPicture m_upsellPicture, m_strap;
};
