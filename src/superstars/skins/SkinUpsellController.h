#pragma once
#include "superstars/Forward.h"
#include "ui/popups/PopupContentScreen.h"

class Image;
class RewardRedirectList;
class Text;

// Where the cloth for a new look can be won, for those who have too little of it.
class SkinUpsellController : public PopupContentScreen {
    COMPONENT(SkinUpsellController, PopupContentScreen)
public:
    static void ShowUpsell(int cost, bool isPremium);

    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    // Parts of the template
    Ref<Image> maskIcon;
    Ref<Text> haveAmount, costAmount, descriptionText;
    Ref<RewardRedirectList> redirectList;
};
