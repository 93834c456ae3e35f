// The levels of the player's faction as a screen, "frontEnd_faction_tier_r47".
#include "factions/headquarters/FactionDetailsLevelTabController.h"
#include "factions/members/AllianceManager.h"
#include "ui/stack/UIScreen.h"

class FactionTierController_r47 : public UIScreen {
    COMPONENT(FactionTierController_r47, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    Ref<FactionDetailsLevelTabController> factionDetailsLevelTabController;
};

DESCRIBE(FactionTierController_r47)
{
    TEMPLATE("Prefabs/frontEnd_faction_tier_r47");
    FIELDS(factionDetailsLevelTabController)
}

Routine FactionTierController_r47::PushRoutine(Ptr<ScreenInfo> info)
{
    factionDetailsLevelTabController->Populate(AllianceManager::Instance()->PlayerAlliance);
    co_await UIScreen::PushRoutine(info);
}
