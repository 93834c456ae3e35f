#pragma once
#include "engine/core/List.h"
#include "store/vip/IScreenUnderSubscriptionScreen.h"
#include "ui/stack/UIScreen.h"

class Button;
class FactionLockBoxInfoData;
class GrabBagInfo;
class GrabBagOpenData;
class Image;
class LKAnalyticsTransaction;
class Text;

// The bags of a lockbox, one for each tier, with what each may hold. That of the tier which the faction has reached can be opened
// in time; what was in it appears on the screen of all bags.
class FactionHeadOfficeGiftBagController_r23 : public UIScreen, public IScreenUnderSubscriptionScreen {
    COMPONENT(FactionHeadOfficeGiftBagController_r23, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_faction_headOffice_giftBag";
    static constexpr const char *kLockbox = "currentLockBoxInfo", *kTier = "currentTier", *kTiers = "maxTier",
                                *kMayCollect = "isCollectState";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickOpen();
    void OnNextTierClicked() { ShowTier(showingTier % maxTier + 1); }
    void OnBackTierClicked() { ShowTier(showingTier > 1 ? showingTier - 1 : maxTier); }
    void OnBackToCurrentTierClicked() { ShowTier(currentTier); }

    void HideOnPushSubscriptionScreen() override;
    void ShowOnCloseSubscriptionScreen() override;
    void OnEnabled() override;

private:
    void ShowTier(int tier);
    Ptr<GrabBagInfo> Bag() const; // none for a tier without one
    void OnOpened(const List<Ptr<GrabBagOpenData>>& items);
    Routine Reveal(List<Ptr<GrabBagOpenData>> items);
    void OnTakenAway();

    Ref<Text> OfferName, Tagline, DescriptionText;
    Ref<Image> BagImage;
    Ref<SceneObject> OpenButtonRoot, buttonViewReward, TileRoot, TilePrefab;
    Ref<Button> backToCurrent;

    Ptr<FactionLockBoxInfoData> currentLockBoxInfo;
    int currentTier = 1, maxTier = 1, showingTier = 1;
    bool isCollectState = false, m_isOpening = false;
};
