#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class ContextualUpsellPopupController_R45;
class Image;
class InfoDetailTabController_R57;
class MomentPosterDetailController_R57;
class MomentPosterItem;
class MomentPosterTileScript_R57;
class RewardRedirectList;
class ScrollView;
class Text;
class UITweenController;

// Tells where to get more tokens of a moment poster, or more shards of a superstar.
class FoundInController_R57 : public UIScreen {
    COMPONENT(FoundInController_R57, UIScreen)
public:
    // Parameters: the poster, with the page that has opened this one; or the superstar
    static constexpr const char *Moment_Poster_Info = "moment_poster", *Detail_Tap_Info = "detail_tap_info",
                                *Detail_Poster_Info = "detail_info", *Poster_Info = "poster_info";

    void Setup() override {}
    Routine PopRoutine() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void CloseScreen() override;
    void OnFocus() override;
    void OnLostFocus() override;
    void OnDisabled() override;
    void DisplayOfferNotAvailable(bool shown); // nobody sells it
    void DestroyLoadingIcon();

    std::string purchaseOfferID; // of the offer that is bought

    // Parts of the template
    Ref<SceneObject> posterAnchor, posterTemplate;
    Ref<Text> posterName, titleText, descriptionText, noSourceText, noOfferText;
    Ref<Image> superstarPoster;
    Ref<ScrollView> scrollView;
    Ref<RewardRedirectList> redirectList;
    Ref<UITweenController> showListTween;
    Ref<ContextualUpsellPopupController_R45> contextualUpsell; // the offers that have it
    Ref<SceneObject> loadingRoot, loadingTemplate;             // while sources are being looked for

private:
    void UpdateMomentPoster();
    void PopulateMiscSection();
    Routine LoadBlueprint();
    void ShowLoadingIcon();
    void ShowSources();
    void PopulateOfferSection();
    void OpenFoundIn();
    void UpdateUIForFoundIn();
    void ShowNewTokens();
    Routine WaitToUpdateScroller();

    Ptr<MomentPosterItem> momentPosterItem;
    Ref<InfoDetailTabController_R57> infoDetailTab;
    Ref<MomentPosterDetailController_R57> momentPosterDetailScreen;
    Ptr<WrestlerItem> wrestler;
    int64_t tokenCount = 0; // when it opened
    Ref<MomentPosterTileScript_R57> superStarPosterFrame;
    Ref<SceneObject> loadingIcon;
};
