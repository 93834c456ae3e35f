// What grand tournaments have to tell: where to register, and how they work. "bookId": as in the table of chapters.
#include "app/home/ScreenQueries.h"
#include "data/MiscParams.h"
#include "engine/system/Preferences.h"
#include "events/hubs/EventsMenuController.h"
#include "events/hubs/PVEUtils_R505.h"
#include "ui/popups/WebPage.h"

static void ShowRegistration() { ShowWebPage(MiscParams::Instance().PortalGrandTourRegisterUri); }
static void EnterBook(const std::string& bookId)
{
    if (const Ref<EventsMenuController> hub = FindScreen<EventsMenuController>()) hub->OpenGrandTour(bookId);
}

// Shown before the first visit. However it closes, the player goes on to the tournament.
class GrandTournamentRegisterPopupController_R505 : public UIScreen {
    COMPONENT(GrandTournamentRegisterPopupController_R505, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override
    {
        bookId = info ? info->TryGet<std::string>("bookId") : "";
        closeScreenCallback = Bind(this, &GrandTournamentRegisterPopupController_R505::SaveState);
        return UIScreen::PushRoutine(info);
    }
    void OnClickLetGoButton()
    {
        ShowRegistration();
        CloseScreen();
    }
    void SaveState()
    {
        closeScreenCallback = nullptr;
        Preferences::SetInt(PVEUtils_R505::TourRegisteredPopupPrefValueFormat(bookId), 1);
        EnterBook(bookId);
    }

    std::string bookId;
};
DESCRIBE(GrandTournamentRegisterPopupController_R505)
{
    TEMPLATE("Prefabs/frontEnd_grand_tour_register_r505");
    BUTTONS(OnClickLetGoButton)
}

class GrandTournamentRulePopupController_R505 : public UIScreen {
    COMPONENT(GrandTournamentRulePopupController_R505, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override
    {
        bookId = info ? info->TryGet<std::string>("bookId") : "";
        closeScreenCallback = nullptr;
        return UIScreen::PushRoutine(info);
    }
    void OnClickLetGoButton() // into the tournament, once this is gone
    {
        closeScreenCallback = [book = bookId] { EnterBook(book); };
        CloseScreen();
    }
    void OnClickMoreDetailButton() { ShowRegistration(); }

    std::string bookId;
};
DESCRIBE(GrandTournamentRulePopupController_R505)
{
    TEMPLATE("Prefabs/frontEnd_grand_tour_rule_r505");
    BUTTONS(OnClickLetGoButton, OnClickMoreDetailButton)
}
