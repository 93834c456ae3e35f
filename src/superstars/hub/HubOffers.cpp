// RosterSuperstarHubController: what can be bought or won for the superstar.
#include "app/home/SidebarLinkButton.h"
#include "app/home/SidebarLinkButtonScript.h"
#include "app/profile/FeatureGating.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "store/offers/SidebarLinkData.h"
#include "store/screen/StoreMain.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/hub/RosterUpsellBannerTile.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/recruit/RecruitOffers.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static constexpr int kLinksInSight = 3;
static constexpr float kSparkleDelay = 0.5f; // seconds, for each button

// ---- Offers that the home's sidebar shows once a superstar was looked at

void RosterSuperstarHubController::UpdateTriggerPointOffers()
{
    RegisterOffers("TapSSRoster", [this](std::string_view condition) { return condition == mCurrentWrestler->Form->GroupID(); });
}

// ---- The hub's own links

void RosterSuperstarHubController::LoadSidebarLinkButtons()
{
    const List<Ptr<SidebarLinkData>> links =
        SidebarLinkDataManager::Instance().GetActiveLinks(SidebarLinkLocation::Superstar, SidebarLinkType::All);
    if (!SidebarLinkButtonTemplate) SidebarLinkButtonTemplate = UITemplates::GetPrefab("frontEnd_sidebar_link_button");
    if (links.empty() || !SidebarLinkButtonTemplate || !SidebarLinksParent || !mCurrentWrestler) return;
    for (const Ref<SidebarLinkButton>& button : sidebarLinkList)
        if (button) DestroySoon(button->ButtonParent);
    sidebarLinkList.clear();
    for (const Ptr<SidebarLinkData>& link : links) {
        if (!link->FulfillsOfferRequirements(*mCurrentWrestler, SidebarLinkLocation::Superstar)) continue;
        const Ref<SidebarLinkButtonScript> made =
            Instantiate(SidebarLinkButtonTemplate, &SidebarLinksParent->GetObject())->GetComponent<SidebarLinkButtonScript>();
        const Ref<SidebarLinkButton> button = made ? made->SidebarLinkBtn : nullptr;
        if (!button) continue;
        button->Populate(link, SidebarLinkLocation::Superstar);
        button->ResetAdvertTimer();
        Switch(button->ButtonParent, false);
        sidebarLinkList.Add(button);
    }
}

// Once a second: of more links than there is room for, one whose time is over makes way for the next. The first ones sparkle as they come.
void RosterSuperstarHubController::RotateSidebarLinks()
{
    for (int i = 0; i < std::min(sidebarLinkList.Count(), kLinksInSight); ++i) {
        const Ref<SidebarLinkButton> button = sidebarLinkList[size_t(i)];
        if (!button) continue;
        const bool isExpired = button->IsAdvertOver();
        if (!isExpired && !button->ButtonParent->IsActive()) {
            Switch(button->ButtonParent, true);
            button->DoShowTween();
            if (m_sparkles < kLinksInSight) button->ActivateSparkleWithDelay(kSparkleDelay * float(++m_sparkles));
        } else if (isExpired && sidebarLinkList.Count() > kLinksInSight && !(button->HideTween && button->HideTween->AnyTweenPlaying())) {
            button->HideButtonTween(Bind(this, [button](RosterSuperstarHubController& self) {
                Switch(button->ButtonParent, false);
                button->ResetAdvertTimer();
                self.sidebarLinkList.Remove(button);
                self.sidebarLinkList.Add(button);
            }));
        }
    }
    for (const Ref<SidebarLinkButton>& button : List(sidebarLinkList)) {
        if (!button || !button->ButtonParent->IsActive() || button->isDataSet) continue;
        sidebarLinkList.Remove(button);
        DestroySoon(button->ButtonParent);
        return;
    }
}

// ---- The way to a superstar that the player has yet to win

void RosterSuperstarHubController::R29_OnNotHaveRoster()
{
    if (!mCurrentWrestler) return;
    const bool isOwned = bool(PlayerInfoScript::Resources().GetWrestler(mCurrentWrestler->Form->ID));
    Switch(skinButton, isOwned && PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::Gear));
    HandleBeltTutorial_R39();
    if (!rosterUpsellBannerTile) return;
    SceneObject& banner = rosterUpsellBannerTile->GetObject();
    const Ref<SceneObject> holder = banner.GetParent();
    if (isOwned) return Switch(holder, false);
    Switch(MovesUpgradeArrow, false);
    const Map<std::string, std::string> loot = RosterInventoryController::GetAvailableWrestlerListInLoot();
    const std::string* source = loot.Find(mCurrentWrestler->Form->GroupID());
    Switch(holder, source);
    if (source) rosterUpsellBannerTile->UpdateGoToLootBanner(*source, mCurrentWrestler, &banner, true);
    else banner.SetActive(false);
}
