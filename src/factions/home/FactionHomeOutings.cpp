// FactionHomeController_r47: the outings.
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "factions/expeditions/FactionPROfficeController.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/expeditions/FactionPROfficeMissionSlotController.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/home/FactionBadgeType.h"
#include "factions/home/FactionHomeController_r47.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

static bool IsOpen() { return PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::FactionExpedition); }

void FactionHomeController_r47::PopulateExpedition()
{
    Switch(expeditionLockPanel, !IsOpen());
    Switch(factionPROfficeController, IsOpen());
    expeditionLockText->SetText(PlayerLeagueManager::WhenOpens(FeatureGating::FactionExpedition));
    if (IsOpen()) factionPROfficeController->Populate(FactionManager::Instance()->PlayerFaction->PlayerFactionPROffice);
}

bool FactionHomeController_r47::HasOutingNews() const
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    const auto isMarked = [&](FactionBadgeType news) { return badges->IsMarked(BadgeGroup::Faction, NameOf(news)); };
    return IsOpen() && badges && (isMarked(FactionBadgeType::ExpeditionComplete) || isMarked(FactionBadgeType::NewExpeditionAvailable));
}

void FactionHomeController_r47::UpdateExpeditionBadgesOnChanged()
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (badges && IsOpen())
        badges->SetBadgeState(BadgeGroup::Faction, NameOf(FactionBadgeType::ExpeditionComplete), factionPROfficeController->HasReturned());
    PopulateBadges(false);
}

void FactionHomeController_r47::StartFactionR23TutorialPart2Ending() { _shouldFinishExpeditionTut = true; }

// ---- What an outing has brought goes to the shop, where it can be spent.

void FactionHomeController_r47::PlayExpeditionRewardAnim(int slot)
{
    if (slot >= 0 && slot < factionPROfficeController->ListMissionSlot.Count()) StartRoutine(FlyToShop(slot));
}

Routine FactionHomeController_r47::FlyToShop(int slot)
{
    constexpr int kCoins = 6;
    constexpr float kFlight = 0.5f, kApart = 0.07f;
    const InputLock::Hold lock; // goes with the page, at the latest
    co_await RealSeconds(0.37f);
    ScrollRect->StopMovement();
    if (ScrollRect->GetVerticalPosition() < 0.99f) co_await Tween::Scroll(ScrollRect, {0, 1}, 0.3f).InRealTime();
    const Vector3 from = factionPROfficeController->ListMissionSlot[size_t(slot)]->GetTransform().GetPosition(),
                  to = shopCoin->GetTransform().GetPosition();
    for (int i = 0; i < kCoins; ++i) {
        const Ref<SceneObject> coin = Instantiate(shopCoin, &GetObject());
        coin->GetTransform().SetPosition(from);
        Tween::Jump(coin, to, 60, 1, kFlight).InRealTime().OnOver([coin] { DestroySoon(coin); });
        co_await RealSeconds(kApart);
    }
    PlaySound("Sounds/Coins");
    co_await RealSeconds(kFlight);
}
