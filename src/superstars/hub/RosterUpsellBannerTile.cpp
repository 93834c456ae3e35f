#include "superstars/hub/RosterUpsellBannerTile.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Value.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/GachaManager.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(RosterUpsellBannerTile)
{
    FIELDS(GoToLootPrompt, GoToLootPromptTarget, GoToLootButton)
    OPTIONAL_FIELDS(SubGoToLootPrompt, MoreInfoButton)
    BUTTONS(OnClickGoToLoot, OnClickMoreInfo)
    OPERATIONS(SetupSubPromotionBanner)
}

// Those that are always there, or only for a tutorial, are no place to send anybody.
static Ptr<GachaEventData> FindLoot(const std::string& id)
{
    if (id.empty() || id == MiscParams::Instance().GachaEventPremiumTutorialID || id == "VictoryGacha" || id == "DailyGacha")
        return nullptr;
    return GachaEventDataManager::Instance().GetData(id);
}

void RosterUpsellBannerTile::UpdateGoToLootBanner(
    const std::string& lootID, const Ptr<WrestlerItem>& superstar, const Ref<SceneObject>& banner, bool show)
{
    loot_jump_event = FindLoot(lootID);
    if (loot_jump_event) {
        const char* prompt = superstar && superstar->IsPlayerHas() ? "!!GACHA_UPSELL_CHANCE_TO_GET_TP" : "!!GACHA_UPSELL_CHANCE_TO_GET";
        Write(GoToLootPrompt, superstar ? ZQXLocalization::Get(prompt) : "");
        Write(GoToLootPromptTarget, ZQXLocalization::Get(loot_jump_event->Name));
    }
    Switch(banner, show && loot_jump_event);
    const bool isKnown = loot_jump_event && GachaManager::Exist(loot_jump_event->ID);
    Switch(GoToLootButton, isKnown);
    if (loot_jump_event && !isKnown) GachaManager::GetGachaDetails(Bind(this, &RosterUpsellBannerTile::OnGetGachaDetails));
}

void RosterUpsellBannerTile::OnGetGachaDetails(bool, const Value&)
{
    Switch(GoToLootButton, loot_jump_event && GachaManager::Exist(loot_jump_event->ID));
}

void RosterUpsellBannerTile::OnClickGoToLoot()
{
    if (loot_jump_event) GachaManager::OpenDetails(loot_jump_event);
}

void RosterUpsellBannerTile::SetupSubPromotionBanner()
{
    GetObject().SetActive(true);
    Switch(GoToLootPrompt, false);
    Switch(GoToLootPromptTarget, false);
    Switch(GoToLootButton, false);
    Switch(SubGoToLootPrompt, true);
    Write(SubGoToLootPrompt, ZQXLocalization::Get("!!VIPROOM_POPUP_SUBREQUIRE_JQVS_R25"));
    Switch(MoreInfoButton, true);
}

void RosterUpsellBannerTile::OnClickMoreInfo() { UIManager::Instance()->QueuePush("frontEnd_vip_subscription_offer_detail"); }
