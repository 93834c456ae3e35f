// Celebrates a new level of the player's faction: "frontEnd_faction_level_up".
#include "analytics/LKAnalyticsTransaction.h"
#include "app/profile/PlayerReports.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "factions/FactionReports.h"
#include "factions/headquarters/FactionDetailsLevelTabController.h"
#include "factions/headquarters/FactionMerchItemData.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionPerksData.h"
#include "ui/stack/UIScreen.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

class FactionLevelUpUIController : public UIScreen {
    COMPONENT(FactionLevelUpUIController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickContinue() { Back(); }

private:
    Ref<Text> levelText;
    Ref<SceneObject> unlockedGroup, unlockedItems, unlockedItem; // a tile for each
    Ref<FactionDetailsLevelTabEntry> nextLevelInformation;
};

DESCRIBE(FactionLevelUpUIController)
{
    TEMPLATE("Prefabs/frontEnd_faction_level_up");
    FIELDS(levelText, unlockedGroup, unlockedItems, unlockedItem, nextLevelInformation)
    BUTTONS(OnClickContinue)
}

static void ReportLevel(const FactionPerkDataItem& level)
{
    const auto why = LKAnalyticsTransaction::Make("alliance", "level_up");
    for (const std::string& reward : level.RewardIDs) {
        const Ptr<FactionMerchItemData> item = FactionMerchItemDataManager::Instance().GetItemByID(TFUtils::GetIntValue(Trim(reward)));
        if (item) LKAnalyticsManager::TrackGameTransaction(item->MerchItemID, item->Name(), 1, 1, why);
    }
    LKAnalyticsManager::TrackFactionProgression("level_up", "earn_extra_xp");
}

Routine FactionLevelUpUIController::PushRoutine(Ptr<ScreenInfo> info)
{
    const Ptr<AllianceData> faction = AllianceManager::Instance()->PlayerAlliance;
    const FactionPerksDataManager& levels = FactionPerksDataManager::Instance();
    const Ptr<FactionPerkDataItem> level = levels.GetPerkByLevel(faction->Level), next = levels.GetPerkByLevel(faction->Level + 1);
    Write(levelText, Grouped(faction->Level));
    Switch(unlockedGroup, level && !level->RewardIDs.empty());
    if (level) {
        FactionDetailsLevelTabEntry::ShowBenefits(*level, unlockedItems, unlockedItem);
        ReportLevel(*level);
    }
    Switch(nextLevelInformation, bool(next)); // none after the last
    if (next) nextLevelInformation->Populate(next, faction);
    co_await UIScreen::PushRoutine(info);
}
