#include "store/vip/ambush/AmbushRewardPopup_r25.h"

#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/MapCylinderController.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEQuestInfoTileScript.h"
#include "campaign/Quest_R46.h"
#include "campaign/QuestData.h"
#include "campaign/TourSelectController.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/CurrencyData.h"
#include "items/InventoryItem.h"
#include "items/RewardEntry.h"
#include "store/vip/ambush/AmbushPopupController_r25.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(AmbushRewardPopup_r25::ShownReward) { FIELDS(icon, amount, openTween) }
DESCRIBE(AmbushRewardPopup_r25::RewardPlace)
{
    FIELDS(icon)
    OPTIONAL_FIELDS(openTween, closeTween)
}
DESCRIBE(AmbushRewardPopup_r25)
{
    TEMPLATE("Prefabs/frontEnd_ambush_reward_popup_r25");
    FIELDS(rewardLabel, onlyReward, rewards, places, runeTile, beltTile, rewardControllerTween, sfxSpineBuster_03, sfxLevelNo)
    BUTTONS(OnClickTapToContinue)
}

using MoveToDestination = AmbushRewardPopup_r25::MoveToDestination;

Routine AmbushRewardPopup_r25::PushRoutine(Ptr<ScreenInfo> info)
{
    closeScreenCallback = Bind(this, &AmbushRewardPopup_r25::HandleOnCloseUIScreenCallback);
    if (info) Populate(*info);
    co_await UIScreen::PushRoutine(info);
}

void AmbushRewardPopup_r25::Populate(const ScreenInfo& info)
{
    List<Ptr<RewardEntry>> won = info.TryGet<List<Ptr<RewardEntry>>>("rewards");
    won.RemoveIf([](const Ptr<RewardEntry>& reward) { return !reward; });
    if (won.size() > rewards.size()) won.resize(rewards.size());
    Switch(onlyReward.icon, won.size() == 1);
    if (won.size() == 1) PopulateReward(onlyReward, won[0]);
    constexpr float kDistance = 190;
    const size_t inRow = rewards.size() / 2;
    for (size_t i = 0; i < rewards.size(); ++i) {
        const bool isShown = won.size() > 1 && i < won.size();
        Switch(rewards[i].icon, isShown);
        if (!isShown) continue;
        PopulateReward(rewards[i], won[i]);
        const size_t first = i / inRow * inRow, count = std::min(inRow, won.size() - first);
        rewards[i].icon->GetObject().GetRectTransform().SetAnchoredPosition({(float(i - first) - float(count - 1) / 2) * kDistance, 0});
    }
    Switch(rewards.back().icon->GetObject().GetParent(), won.size() > inRow); // the second row
    Write(rewardLabel, ZQXLocalization::Fill("!!AUTOCLEAR_RESULT_BODY_" + std::to_string(Random::Between(1, 4)),
                           info.TryGet<std::string>("playerSS"), info.TryGet<std::string>("opponentSS")));
    StartRoutine(PlayRewards(won));
}

void AmbushRewardPopup_r25::PopulateReward(const ShownReward& shown, const Ptr<RewardEntry>& reward) const
{
    const Ptr<InventoryItem>& item = reward->ItemRewarded;
    const bool isRune = item && item->RuneData, isBelt = item && item->BeltData;
    shown.icon->SetComponentEnabled(!isRune && !isBelt);
    if (isRune) {
        const Ref<RuneTileScript_R39> tile = Instantiate(runeTile, &shown.icon->GetObject());
        tile->Populate(item->RuneData, [reward] { reward->OnClickRuneTile(); });
        tile->SetActiveMailIcons(false);
    } else if (isBelt) {
        const Ref<BeltItemDisplayController_R39> tile = Instantiate(beltTile, &shown.icon->GetObject());
        tile->Populate(item->BeltData, [reward] { reward->OnClickBeltTile(); });
        tile->SetActiveMailIcons(false);
    } else VipUltil_R25::LoadImage(reward, shown.icon);
    Write(shown.amount, isRune || isBelt ? "" : "x" + ZQXLocalization::GetFormattedNumber(reward->Amount));
}

// ---- The flight

MoveToDestination AmbushRewardPopup_r25::GetMoveTween(const RewardEntry& reward)
{
    using enum MoveToDestination;
    if (reward.itemID == "SoftCurrency") return SoftCurrency;
    if (reward.itemID == "HardCurrency") return HardCurrency;
    const Ptr<InventoryItem>& item = reward.ItemRewarded;
    if (!item) return Faction;
    if (item->RuneData) return item->RuneData->Status == RuneStatus::Mail ? Mail : Roster;
    if (item->BeltData) return item->BeltData->IsSendToMailReward() ? Mail : Roster;
    if (item->ItemType != InventoryItemType::Currency) return Inventory;
    return !item->Currency || item->Currency->ID.find("FactionGift") != std::string::npos ? Faction : Inventory;
}

static constexpr float kFlightAfter = 2.2f, kFlight = 0.45f, kPlaceStays = 0.8f, kBetween = 0.12f; // seconds

Routine AmbushRewardPopup_r25::PlayRewards(List<Ptr<RewardEntry>> won)
{
    co_await NextFrame();
    PlaySound(sfxSpineBuster_03);
    PlayTween(rewardControllerTween);
    if (won.empty()) co_return; // a tap leads on
    for (size_t i = 0; i < won.size(); ++i) {
        const ShownReward& shown = won.size() == 1 ? onlyReward : rewards[i];
        PlayTween(shown.openTween);
        co_await Seconds(kBetween);
        PlaySound(sfxLevelNo);
        StartRoutine(Fly(shown, GetMoveTween(*won[i])));
    }
    co_await Seconds(kFlightAfter + kFlight + kPlaceStays + 0.3);
    if (!IsClosing()) Back();
}

Routine AmbushRewardPopup_r25::Fly(ShownReward shown, MoveToDestination where)
{
    co_await Seconds(kFlightAfter);
    const RewardPlace& place = places[size_t(where) - 1];
    PlayTween(place.openTween);
    Tween::Position(shown.icon, place.icon->GetTransform().GetPosition(), kFlight).With(Ease::CubicIn);
    co_await Tween::Scale(shown.icon, {0.3f, 0.3f, 1}, kFlight);
    Switch(shown.icon, false);
    co_await Seconds(kPlaceStays);
    PlayTween(place.closeTween);
}

// ---- Back to the map

void AmbushRewardPopup_r25::HandleOnCloseUIScreenCallback() { PVEQuestInfoCallback(); }

static bool IsLastOfBook(const PVEManager_R46& books, const QuestData& quest)
{
    const Ptr<Chapter_R46>& chapter = books.currentChapter;
    return chapter && !chapter->Quests.empty() && chapter->Quests.back()->QuestID == quest.ID;
}

// The map refuses while a popup leaves.
static Routine SelectNextOnceOnTop(Ref<PVEQuestInfoTileScript> panel)
{
    co_await Until([] { return UIManager::Instance()->IsIdle(); });
    panel->OnSelectNextNode();
}

void AmbushRewardPopup_r25::PVEQuestInfoCallback()
{
    if (MapCylinderController::HasInstance()) MapCylinderController::Instance()->ShowProgress();
    if (FindOnStack<AmbushPopupController_r25>()) UIManager::Instance()->QueuePop<AmbushPopupController_r25>();
    if (TopMenuTitleBarController::HasInstance()) TopMenuTitleBarController::Instance()->isClickOnAmbushButton = false;
    const Ref<PVEQuestInfoTileScript> panel = FindOnStack<PVEQuestInfoTileScript>();
    const Ptr<QuestData> quest = panel ? panel->GetLastSelectedQuest() : nullptr;
    if (!quest) return;
    Switch(panel->GuaranteedEranedIcon, true);
    if (!quest->Chapter() || !quest->Chapter()->IsTicketedEventR46()) PlayTween(panel->ShowTween);
    else if (IsLastOfBook(PlayerInfoScript::Books(), *quest)) {
        if (const Ref<TourSelectController> tours = FindOnStack<TourSelectController>()) {
            tours->FocusTweens();
            return UIManager::Instance()->QueuePopToScreen<TourSelectController>();
        }
    } else {
        PlayTween(panel->ShowTween);
        panel->UpdateButtonsInEnterBattleSection();
        panel->UpdateUIRewardSection();
    }
    panel->StartRoutine(SelectNextOnceOnTop(panel));
}
