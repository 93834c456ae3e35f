#include "gacha/boxes/SBGManager.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerName.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/BoxGachaRequests.h"
#include "gacha/boxes/SBGBoostActive.h"
#include "gacha/boxes/SBGBoostData.h"
#include "gacha/boxes/SBGEvents.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGSegmentData.h"
#include "gacha/loot/GachaMainController_r7.h"
#include "items/InventoryItem.h"
#include "net/RequestBuilder.h"
#include "ui/popups/Tell.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"

using Effect = SBGBoostData::BoostEffectType;

DESCRIBE(SBGManager) { SCENE("FrontEndScene"); }

void SBGManager::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onSBGGetBoxDetailsSuccess, &SBGManager::HandleOnSBGGetBoxDetailsSuccess);
    Follow(this, ICMultiplayerEvent::onSBGGetBoxUpdateSuccess, &SBGManager::HandleOnSBGGetBoxUpdateSuccess);
}

// Who has never chosen a name is called by the one of the start.
bool SBGManager::IsPlayer(std::string_view name)
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    return name == NameAmongOthers(player);
}

// ---- All boxes

UnsentRequest SBGManager::GetActiveSBG(MessageCallback callback) { return Multiplayer::SBGGetActiveEvents(std::move(callback)); }

List<Ptr<SBGDataResponse>> SBGManager::RunningBoxes() const
{
    List<Ptr<SBGDataResponse>> running = ActiveSBGEvents;
    running.RemoveIf([](const Ptr<SBGDataResponse>& box) { return !box->IsActive(); });
    return running;
}

bool SBGManager::IsSBGEventActive(std::string_view eventID) const
{
    return ActiveSBGEvents.Any([&](const Ptr<SBGDataResponse>& event) { return event->ID == eventID; });
}

void SBGManager::SBGGetBoxDetails(const std::string& eventID)
{
    if (!IsSBGEventActive(eventID)) return;
    selectedSBGEventID = eventID;
    isShowLevelUpRewardEffect.clear();
    Multiplayer::ExecuteWithBlocking(Multiplayer::SBGGetBoxDetails(eventID));
}

void SBGManager::AddEventForGetDetails(const Ptr<SBGDataResponse>& event) { eventsNeedToGetDetail.Add(event); }

void SBGManager::ProcessGetEventDetail()
{
    if (m_isAskingForDetail || eventIndex >= eventsNeedToGetDetail.Count()) return;
    m_isAskingForDetail = true;
    const MessageCallback next = Bind(this, [](SBGManager& self, bool, const Value&) {
        self.m_isAskingForDetail = false;
        self.eventIndex++;
        self.ProcessGetEventDetail();
    });
    Multiplayer::SBGGetBoxDetails(eventsNeedToGetDetail[size_t(eventIndex)]->ID, next, /*forBadgeOnly*/ true)->AlsoIfLost()->Execute();
}

void SBGManager::UpdateEventDetail(std::string_view eventID, const Value& box)
{
    for (const Ptr<SBGDataResponse>& event : eventsNeedToGetDetail)
        if (event->ID == eventID) event->LoadDetailFromDict(box);
}

// ---- Levels of the boxes of factions

int SBGManager::GetLocalSBGLevel(std::string_view eventID)
{
    if (!std::exchange(loadedSBGLevelFromLocal, true)) {
        Value levels;
        Json::TryParse(Preferences::GetText(SBG_LEVEL_KEY), levels);
        sbgLevelLocalDict.clear();
        if (levels.IsMap())
            for (const auto& [id, level] : levels.Map()) sbgLevelLocalDict.Set(id, TFUtils::LoadInt(levels, id, 1));
    }
    return sbgLevelLocalDict.Get(eventID, 1);
}

void SBGManager::SaveSBGLevelToLocal()
{
    ValueMap levels;
    for (const auto& [id, level] : sbgLevelLocalDict) levels.Set(id, level);
    Preferences::SetText(SBG_LEVEL_KEY, Json::Write(levels));
}

bool SBGManager::ProcessSBGLevelUp(const std::string& text, const DateTime&)
{
    constexpr int kActivity = 15002, kLevelUp = 4;
    Value message;
    if (!Json::TryParse(text, message) || !message.IsMap() || TFUtils::LoadInt(message, "command", 0) != kActivity) return false;
    const Value data = TFUtils::TryLoadDict(message, "data");
    if (!data.IsMap() || TFUtils::LoadInt(data, "activity_type", 0) != kLevelUp) return true;
    const std::string eventID = TFUtils::LoadString(data, "event_id", "");
    if (eventID.empty()) return true;
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (badges) {
        badges->SetBadgeState(BadgeGroup::Gacha, BadgingSystemManager_R48::GetGachaKey(eventID, GachaBadgeType::SBGLevelUp), true);
        badges->SetBadgeState(BadgeGroup::Gacha, "Loot", true);
    }
    onFactionSBGLevelUp(eventID);
    if (badges) badges->DispatchGachaBadgeChanged(0);
    return true;
}

// ---- The open box

std::string SBGManager::SelectedEventName() const
{
    const Ptr<SBGEventData> event = GetSelectedEventData();
    return event ? event->DisplayName : "";
}

void SBGManager::HandleOnSBGGetBoxDetailsSuccess(const Value& box)
{
    m_opening.Stop();
    m_opening = StartRoutine(OpenBox(box));
}

Routine SBGManager::OpenBox(Value box)
{
    co_await Until([] {
        const bool isWaiting = ICWaitIndicator::HasInstance() && ICWaitIndicator::Instance()->Shown();
        const Ref<UIScreen> top = UIManager::Instance()->TopScreen();
        return !isWaiting && UIManager::Instance()->IsIdle() && top && !top->IsClosing(); // the welcome goes by itself
    });
    const auto isListOnTop = [] {
        return UIManager::Instance()->IsIdle() && As<GachaMainController_r7>(UIManager::Instance()->TopScreen());
    };
    if (!As<GachaMainController_r7>(UIManager::Instance()->TopScreen())) UIManager::Instance()->QueuePopToScreen<GachaMainController_r7>();
    constexpr double kLongestWait = 10; // the player may have gone elsewhere
    const double end = Clock::Real() + kLongestWait;
    while (!isListOnTop()) {
        if (Clock::Real() > end) co_return;
        co_await NextFrame();
    }

    const Ptr<SBGEventDetailsDataResponse> before = std::exchange(selectedSBGEvent, New<SBGEventDetailsDataResponse>());
    lastUpdateTime = 0;
    avoidUpdateWhenPulling = isReplenishing = isLevelUpAnim = false; // a screen that was closed in the middle of it has left them set
    itemShowInTracker.clear();
    bool isOpen = false;
    Guarded("a social box", [&] {
        selectedSBGEvent->LoadFromDict(box);
        isOpen = ProcessSegment(selectedSBGEvent->SegmentID);
    });
    if (!isOpen) {
        selectedSBGEvent = before;
        ProcessSegment(before->SegmentID);
        Tell("!!ERROR", "!!R32_SBG_ERROR_13001");
        co_return;
    }
    UpdateSBGData();
    UIManager::Instance()->QueuePush("frontEnd_sbg_main", New<ScreenInfo>());
}

bool SBGManager::ProcessSegment(const std::string& segmentID)
{
    ListItemsByTier.clear();
    ListItemsByLevel.clear();
    const Ptr<SBGSegmentData> segment = SBGSegmentDataManager::Instance().GetData(segmentID);
    const Ptr<SBGWeightTableData> table = segment ? SBGWeightTableDataManager::Instance().GetData(segment->GachaWeightTable) : nullptr;
    selectedWeightTable = table ? table : New<SBGWeightTableData>();
    if (!table) return false;
    Map<int, List<int>> tiers;
    List<int> order;
    for (int item = 0; item < table->Count(); item++) {
        const int tier = table->Tier[size_t(item)];
        if (!tiers.Contains(tier)) order.Add(tier);
        tiers.Make(tier).Add(item);
        ListItemsByLevel.Make(table->LevelUnlock[size_t(item)]).Add(item);
    }
    std::ranges::sort(order);
    for (const int tier : order) ListItemsByTier.Set(tier, tiers[tier]);
    return true;
}

bool SBGManager::IsUnlocked(int itemIndex) const
{
    if (!selectedWeightTable->Has(itemIndex) || IsLockedByBoost(itemIndex)) return false;
    return selectedSBGEvent->CurrentLevel >= selectedWeightTable->LevelUnlock[size_t(itemIndex)] ||
           selectedSBGEvent->listItemUnlockedByBoost.Contains(itemIndex);
}

bool SBGManager::IsLevelMax(int points) const { return selectedSBGEvent->segmentData && selectedSBGEvent->segmentData->IsMaxLevel(points); }

void SBGManager::Select(const Ptr<SBGEventDetailsDataResponse>& box)
{
    selectedSBGEvent = box;
    UpdateSBGData();
    SBGBoxUpdate();
}

void SBGManager::UpdateSBGData()
{
    SBGEventDetailsDataResponse& box = *selectedSBGEvent;
    box.totalBoostActive = 0;
    box.listItemLockedByBoost.clear();
    for (const List<Ptr<SBGBoostActive>>& boosts : {box.SharedBoosts, box.PersonalBoosts}) {
        for (const Ptr<SBGBoostActive>& boost : boosts) {
            if (boost->IsOver()) continue;
            box.totalBoostActive++;
            if (boost->boostData->EffectType != Effect::lock_item || boost->boostData->EffectValues.empty()) continue;
            for (const int item : ListItemsByTier.Get(boost->boostData->EffectValues[0]))
                if (!box.listItemLockedByBoost.Contains(item)) box.listItemLockedByBoost.Add(item);
        }
    }
    for (int item = 0; item < selectedWeightTable->Count(); item++)
        if (IsUnlocked(item) && box.RemainingOf(item) > 0) return;
    // Locks never leave the player with nothing to draw.
    box.listItemLockedByBoost.clear();
    box.PersonalBoosts.RemoveIf([](const Ptr<SBGBoostActive>& boost) { return boost->boostData->EffectType == Effect::lock_item; });
    box.personalBoostsOutOfTime.clear(); // the places are others now
}

void SBGManager::HandleOnSBGGetBoxUpdateSuccess(const Value& box)
{
    if (box.Contains("sbg_version") && TFUtils::LoadInt(box, "sbg_version", -1) != selectedWeightTable->Version) {
        if (SpindleStartUpScene::HasInstance()) SpindleStartUpScene::Instance()->VerifyBlueprint();
        return;
    }
    if (box.Contains("box_content") && !avoidUpdateWhenPulling) {
        const auto changed = New<SBGEventDetailsDataResponse>(*selectedSBGEvent); // it may bring only a part
        changed->LoadFromDict(box);
        lastUpdateTime = TFUtils::LoadLong(box, "last_get_ts", lastUpdateTime);
        if (const Ref<SBGMainController> screen = UIManager::Instance()->GetScreen<SBGMainController>()) screen->UpdateDynamicCost(changed);
    }
    UpdateSBGData();
}

bool SBGManager::CanShowChanges() const
{
    return !isLevelUpAnim && !isReplenishing && As<SBGMainController>(UIManager::Instance()->TopScreen());
}

void SBGManager::SBGBoxUpdate()
{
    m_refreshing.Stop();
    m_refreshing = StartRoutine(RefreshScreen());
}

Routine SBGManager::RefreshScreen()
{
    const auto canShow = [this] { return CanShowChanges(); };
    co_await Until(canShow);
    co_await Seconds(0.2);
    co_await Until(canShow);
    ProcessSegment(selectedSBGEvent->SegmentID);
    if (const Ref<SBGMainController> screen = UIManager::Instance()->GetScreen<SBGMainController>()) screen->RePopulate();
}

// ---- Pulls

void SBGManager::Pull(SBGCurrencyUsed currency, int count)
{
    SendPull(Multiplayer::SBGPullBox(
        selectedSBGEventID, selectedWeightTable->Version, currency, count, Bind(this, &SBGManager::OnPullAnswered)));
}
void SBGManager::PullFree()
{
    SendPull(Multiplayer::SBGPullBoxFree(selectedSBGEventID, selectedWeightTable->Version, Bind(this, &SBGManager::OnPullAnswered)));
}

void SBGManager::SendPull(const Ptr<TFServerOp>& request)
{
    avoidUpdateWhenPulling = isInPullSequence = true;
    Multiplayer::ExecuteWithBlocking(request->IfLost(Bind(this, [](SBGManager& self, bool) { self.CancelPull(); })));
}

void SBGManager::CancelPull() { avoidUpdateWhenPulling = isInPullSequence = false; }

// The result came before this, as a message of its own, and has opened the room.
void SBGManager::OnPullAnswered(bool, const Value&)
{
    if (!isInPullRoom) CancelPull();
}

// ---- What has changed

List<int> SBGManager::GetSBGItemDiff(bool isClaimed, bool isUnlocked)
{
    const SBGEventDetailsDataResponse& box = *selectedSBGEvent;
    const SBGWeightTableData& table = *selectedWeightTable;
    List<int> changed;
    if (isUnlocked) {
        const CacheSBGUnlockedData before = std::exchange(cacheLastSBGEventDataUnlocked, {box.CurrentLevel, box.listItemUnlockedByBoost});
        for (int item = 0; item < table.Count(); item++) {
            const int level = table.LevelUnlock[size_t(item)];
            const bool byLevel = before.level < level && level <= box.CurrentLevel;
            const bool byBoost = box.listItemUnlockedByBoost.Contains(item) && !before.listItemUnlockedByBoost.Contains(item);
            if (byLevel || byBoost) changed.Add(item);
        }
    } else {
        const Ptr<SBGEventDetailsDataResponse> before =
            std::exchange(isClaimed ? cacheLastSBGEventDataClaimed : cacheLastSBGEventData, selectedSBGEvent);
        const int greatTiers = box.segmentData ? box.segmentData->HighPrizeTier : 0;
        for (const auto& [tier, items] : ListItemsByTier) {
            if (tier < 1 || tier > greatTiers) continue;
            for (const int item : items) {
                const int left = box.RemainingOf(item);
                if (isClaimed && left != 0) continue;
                for (int drawn = before->RemainingOf(item) - left; drawn > 0; drawn--) changed.Add(item);
            }
        }
    }
    table.SortByValue(changed);
    return changed;
}

List<Ptr<SBGBoostActive>> SBGManager::GetSBGSharedBoostDiff(
    const List<Ptr<SBGBoostActive>>& before, const List<Ptr<SBGBoostActive>>& now) const
{
    List<Ptr<SBGBoostActive>> added = now;
    added.RemoveIf([&](const Ptr<SBGBoostActive>& boost) {
        return before.Any([&](const Ptr<SBGBoostActive>& known) {
            return known->boostData->ID == boost->boostData->ID && known->startTime == boost->startTime;
        });
    });
    return added;
}

void SBGManager::FireShowItemInToast(int itemIndex, const std::string& player)
{
    const std::string playerName = Text::Literal(player);
    if (!selectedWeightTable->Has(itemIndex)) return;
    const InventoryItem item(selectedWeightTable->ItemsID[size_t(itemIndex)]);
    StartRoutine(ShowPrizeToast(IsHidden(itemIndex) ? ZQXLocalization::Fill("!!R37_SBG_TOAST_HIDDEN_ITEM_PULLED", playerName)
                                                    : ZQXLocalization::Fill("!!R32_SBG_TOAST_CHASE_PRIZE_PULLED", playerName,
                                                          ZQXLocalization::Get(item.GetItemName()))));
}

Routine SBGManager::ShowPrizeToast(std::string text)
{
    while (isInPullSequence) co_await Seconds(1.69);
    isShowingExceptionToast = true;
    ToastController::ShowInformationalToast(text);
}
