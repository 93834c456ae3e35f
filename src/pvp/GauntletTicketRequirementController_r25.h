#pragma once
#include "ui/stack/UIScreen.h"

class Image;
class RewardRedirectList;
class Text;

// Tells who wants to enter a premium card without enough tickets where to get some: by playing, or in a bag that is on sale.
//
//     "current_token": text, the ticket; "owned_ticket_amount": int64_t; "cost_ticket_amount": int
class GauntletTicketRequirementController_r25 : public UIScreen {
    COMPONENT(GauntletTicketRequirementController_r25, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    void PopulateUpsell();
    void ShowBag();

    Ref<Text> popupTitle, tokenName, tokenSupDesc, tokenDesc;
    Ref<Image> TicketImage;
    Ref<RewardRedirectList> redirectList;
    Ref<SceneObject> TokenNotAvailObject; // it can be won nowhere at present
    Ref<SceneObject> Upsell_Tile_Root;
    std::string Upsell_BagID;
};
