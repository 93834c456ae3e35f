#include "factions/quests/GroupFactionQuestManager.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "items/CurrencyData.h"
#include "net/RequestBuilder.h"
#include "ui/popups/ToastController.h"

static constexpr const char *kCache = "R47_GROUP_QUEST_CACHE_DATA_KEY", *kEndTime = "endTime", *kSeen = "localQuestData";

Ptr<GroupFactionQuestManager> GroupFactionQuestManager::Instance()
{
    const Ref<FactionManager_r47>& factions = FactionManager_r47::Instance();
    return factions ? factions->GroupFactionQuestManager : nullptr;
}

static std::string LinkOf(GroupFactionQuestType type)
{
    switch (type) {
    case GroupFactionQuestType::WinShowdowns: return "larkspur://dat.Action.rivalries";
    case GroupFactionQuestType::LevelUpSS:
    case GroupFactionQuestType::UpgradeMoveSS: return "larkspur://dat.Action.roster";
    case GroupFactionQuestType::ParticipateTicketedEvent: return "larkspur://dat.Action.ticketedevent";
    default: return "";
    }
}

void GroupFactionQuest::SendClaim(Callback<bool> done)
{
    const Ptr<TFServerOp> request =
        Multiplayer::ClaimGroupFactionQuestR47(form->ID, [quest = Self(this), done](bool isGranted, const Value&) {
            quest->isClaimed |= isGranted;
            if (done) done(isGranted);
        });
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

// ---- What members have done

static const List<std::string>& MemberIds()
{
    static const List<std::string> nobody;
    return AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance->MemberIds : nobody;
}

static void CountContributions(GroupFactionQuest& quest)
{
    quest.currentSortState = -1;
    quest.contributionData.clear();
    for (const std::string& id : MemberIds()) {
        const Ptr<AllianceUserData> member = AllianceManager::Instance()->GetAllianceUserData(id);
        quest.contributionData.Add({id, member ? member->Name : id, quest.contributorCache.Get(id)});
    }
}

void GroupFactionQuestManager::UpdateContributionData()
{
    bool hasChanged = false;
    for (const Ptr<GroupFactionQuest>& quest : availableQuests) {
        if (quest->contributionData.Count() == MemberIds().Count()) continue;
        CountContributions(*quest);
        hasChanged = true;
    }
    if (hasChanged) OnContributionDataUpdated();
}

// ---- What the server tells

Ptr<GroupFactionQuest> GroupFactionQuestManager::ReadQuest(const Value& record, const Value& seen) const
{
    const std::string id = TFUtils::LoadString(record, "quest_id", "");
    const auto quest = New<GroupFactionQuest>();
    quest->form = GroupFactionQuestDataManager::Instance().GetData(id);
    if (!quest->form || GetQuestByID(id)) return nullptr;
    quest->maxProgress = std::max(TFUtils::LoadInt(record, "max_progress", 1), 0);
    quest->progress = std::clamp(TFUtils::LoadInt(record, "current_progress", 0), 0, quest->maxProgress);
    quest->lastProgress = seen.IsMap() ? TFUtils::LoadInt(seen, id, 0) : 0;
    quest->isClaimed = TFUtils::LoadBool(record, "claimed", false);
    quest->groupPointReward = TFUtils::LoadInt(record, "reward_value", 0);
    quest->deeplink = LinkOf(quest->form->Type);
    if (const Value members = TFUtils::TryLoadDict(record, "contributors"); members.IsMap())
        for (const auto& [member, points] : members.Map()) quest->contributorCache.Set(member, TFUtils::LoadInt(members, member, 0));
    CountContributions(*quest);
    return quest;
}

void GroupFactionQuestManager::UpdateGroupQuest(const Value& reply)
{
    availableQuests.clear();
    GroupQuestEnable = TFUtils::LoadBool(reply, "quest_enable", false);
    factionTierIndex = TFUtils::LoadInt(reply, "faction_tier_index", 0);
    const Value group = TFUtils::TryLoadDict(reply, "group_quest_data"), quests = TFUtils::TryLoadList(reply, "side_quest_data");
    if (group.IsMap()) {
        GroupQuestEndTime = TFUtils::EpochTimeMillisToUTC(TFUtils::LoadLong(group, "reset_at", 0));
        VerifyLocalQuestData();
    }
    if (quests.IsList()) {
        const Value seen = TFUtils::TryLoadDict(LocalQuestData(), kSeen);
        for (const Value& record : quests.List())
            Guarded("a quest of the faction", [&] {
                if (const Ptr<GroupFactionQuest> quest = ReadQuest(record, seen)) availableQuests.Add(quest);
            });
    }
    StableSort(availableQuests, [](const auto& a, const auto& b) { return SortQuest(*a, *b) < 0; });
    if (group.IsMap()) UpdateMilestoneData(group);
    UpdateBadgeState();
    OnGroupQuestUpdated();
}

void GroupFactionQuestManager::UpdateGroupQuestProgress(const Value& push)
{
    const Ptr<GroupFactionQuest> quest = GroupQuestEnable ? GetQuestByID(TFUtils::LoadString(push, "quest_id", "")) : nullptr;
    if (!quest) return;
    quest->maxProgress = std::max(TFUtils::LoadInt(push, "progress_max", 1), 0);
    quest->progress = std::clamp(TFUtils::LoadInt(push, "current_progress", 0), 0, quest->maxProgress);
    const std::string& self = PlayerInfoScript::Player().ID;
    const int added = TFUtils::LoadInt(push, "user_contribution", 0);
    for (GroupFactionQuestContributionData& row : quest->contributionData) {
        if (added == 0 || row.userID != self) continue;
        quest->currentSortState = -1;
        row.contributionPoint += added;
        quest->contributorCache.Set(self, quest->contributorCache.Get(self) + added);
        break;
    }
    quest->OnProgressChange();
    if (quest->IsCompleted()) UpdateQuestOrder(0);
}

// ---- The bar of points

static void ReadTier(GroupFactionQuestMilestoneEntry& entry, int tier)
{
    const GroupFactionQuestMilestoneData& row = *entry.form;
    const auto has = [tier](const auto& list) { return tier >= 0 && tier < list.Count(); };
    entry.milestonePoint = has(row.GroupPointsRequireByTiers) ? row.GroupPointsRequireByTiers[size_t(tier)] : 0;
    entry.rewards = has(row.RewardEntriesByTiers) ? row.RewardEntriesByTiers[size_t(tier)] : List<GroupFactionQuestRewardEntry>();
}
static void Reach(GroupFactionQuestMilestone& bar, int points)
{
    bar.currentPoint = points;
    for (const auto& entry : bar.milestoneData) entry->isCompleted = entry->milestonePoint > 0 && points >= entry->milestonePoint;
}

Ptr<GroupFactionQuestMilestone> GroupFactionQuestManager::CreateFactionQuestMilestoneByTier(int tier)
{
    const auto bar = New<GroupFactionQuestMilestone>();
    for (const Ptr<GroupFactionQuestMilestoneData>& row : GroupFactionQuestMilestoneDataManager::Instance().GetDatabase()) {
        const auto entry = New<GroupFactionQuestMilestoneEntry>();
        entry->index = bar->milestoneData.Count();
        entry->id = row->ID;
        entry->form = row;
        ReadTier(*entry, tier);
        bar->milestoneData.Add(entry);
    }
    if (!bar->milestoneData.empty()) bar->maxProgressPoint = bar->milestoneData.back()->milestonePoint;
    return bar;
}
const Ptr<GroupFactionQuestMilestone>& GroupFactionQuestManager::Milestone()
{
    if (!milestone) milestone = CreateFactionQuestMilestoneByTier(factionTierIndex);
    return milestone;
}

void GroupFactionQuestManager::UpdateMilestoneData(const Value& group)
{
    const Value main = TFUtils::TryLoadDict(group, "main_quest");
    GroupFactionQuestMilestone& bar = *Milestone();
    if (!main.IsMap()) return;
    List<std::string> claimed;
    if (const Value ids = TFUtils::TryLoadList(main, "claimed_milestone"); ids.IsList())
        for (const Value& id : ids.List()) claimed.Add(id.To<std::string>());
    for (const auto& entry : bar.milestoneData) {
        ReadTier(*entry, factionTierIndex);
        entry->isClaimed = claimed.Contains(std::string(Trim(entry->id)));
    }
    bar.maxProgressPoint = std::max(TFUtils::LoadInt(main, "max_progress", 1), 0);
    Reach(bar, std::clamp(TFUtils::LoadInt(main, "current_progress", 0), 0, bar.maxProgressPoint));
    OnMilestoneDataChanged(0);
}

// The next full answer replaces what is added here.
void GroupFactionQuestManager::ClaimQuestPoint(int points, float delay)
{
    GroupFactionQuestMilestone& bar = *Milestone();
    if (points < 1 || bar.currentPoint >= bar.maxProgressPoint) return;
    Reach(bar, points < bar.maxProgressPoint - bar.currentPoint ? bar.currentPoint + points : bar.maxProgressPoint);
    OnMilestoneDataChanged(delay);
}

bool GroupFactionQuestMilestoneEntry::IsMileStoneUnlockBossEvent() const
{
    const Ref<BossEventManager>& boss = BossEventManager::Instance();
    return boss && boss->currentBossEvent && boss->GetCurrentEventPhase() == BossEventManager::Phase::FactionGroupQuest &&
           boss->currentBossEvent->FactionQuestMSUnlock == index;
}

// ---- Order and questions

int GroupFactionQuestManager::SortQuest(const GroupFactionQuest& a, const GroupFactionQuest& b)
{
    const auto group = [](const GroupFactionQuest& quest) { return quest.isClaimed ? 2 : quest.IsCompleted() ? 0 : 1; };
    return group(a) < group(b) ? -1 : group(a) > group(b) ? 1 : 0;
}
void GroupFactionQuestManager::UpdateQuestOrder(float delay)
{
    UpdateBadgeState();
    StableSort(availableQuests, [](const auto& a, const auto& b) { return SortQuest(*a, *b) < 0; });
    OnGroupQuestOrderChanged(delay);
}

bool GroupFactionQuestManager::HasQuestUnclaimed() const
{
    return std::ranges::any_of(availableQuests, [](const auto& quest) { return quest->IsClaimable(); });
}
void GroupFactionQuestManager::UpdateBadgeState() const
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    badges->SetBadgeState(BadgeGroup::Faction, "GroupQuestRewardUnclaimed", HasQuestUnclaimed());
    badges->FactionBottomBadgeChildChanged();
}

Ptr<GroupFactionQuest> GroupFactionQuestManager::GetQuestByID(std::string_view id) const
{
    const auto quest = std::ranges::find_if(availableQuests, [&](const auto& each) { return each->form->ID == id; });
    return quest == availableQuests.end() ? nullptr : *quest;
}
Ptr<GroupFactionQuest> GroupFactionQuestManager::GetQuestByIndex(int index) const
{
    return availableQuests.empty() ? nullptr : availableQuests[size_t(std::clamp(index, 0, availableQuests.Count() - 1))];
}
int GroupFactionQuestManager::GetGroupQuestIndex(const Ptr<GroupFactionQuest>& quest) const
{
    return availableQuests.FindIndex([&](const auto& each) { return each == quest; });
}

// ---- What the player has seen on this device. New quests, or those of another faction, begin at 0.

const Value& GroupFactionQuestManager::LocalQuestData() const
{
    if (!localGroupQuestData.IsNull()) return localGroupQuestData;
    const std::string text = Preferences::GetText(kCache);
    if (!text.empty()) Guarded("the quests that were seen", [&] { localGroupQuestData = Json::Parse(text); });
    if (!localGroupQuestData.IsMap()) localGroupQuestData = ValueMap();
    return localGroupQuestData;
}
void GroupFactionQuestManager::SaveQuestData() const
{
    Preferences::SetText(kCache, Json::Write(LocalQuestData()));
    Preferences::Save();
}

bool GroupFactionQuestManager::IsNewQuest(int64_t endTime) const { return TFUtils::LoadLong(LocalQuestData(), kEndTime, 0) < endTime; }

void GroupFactionQuestManager::VerifyLocalQuestData()
{
    const bool isOther =
        AllianceManager::IsInFaction() && PlayerInfoScript::Player().LastFactionName != AllianceManager::Instance()->PlayerAlliance->Name;
    const int64_t end = GroupQuestEndTime.ToUnix();
    if (!isOther && !IsNewQuest(end)) return;
    localGroupQuestData = ValueMap{{kEndTime, end}};
    SaveQuestData();
}

void GroupFactionQuestManager::UpdateGroupQuestLastProgess(GroupFactionQuest& quest)
{
    quest.lastProgress = quest.progress;
    const Value& cache = LocalQuestData();
    if (const Value* seen = cache.Find(kSeen); !seen || !seen->IsMap()) cache.Set(kSeen, ValueMap());
    cache[kSeen].Set(quest.form->ID, quest.progress);
    SaveQuestData();
}

void GroupFactionQuestManager::OnDebugSetEndTime(int64_t end)
{
    LocalQuestData().Set(kEndTime, end);
    SaveQuestData();
}

// ---- The points, and toasts

Ptr<CurrencyData> GroupFactionQuestManager::GroupFactionQuestPointCurrency()
{
    return CurrencyDataManager::Instance().GetData(GROUP_FACTION_QUEST_POINT_CURRENCY_ID);
}
void GroupFactionQuestManager::LoadGroupQuestCurrencyToImage(const Ref<Image>& image)
{
    const Ptr<CurrencyData> points = GroupFactionQuestPointCurrency();
    if (points && image) points->LoadTextureToImage(image);
}
void GroupFactionQuestManager::ShowGroupQuestCurrencyInfo(const Ref<Image>& icon, int amount)
{
    const Ptr<CurrencyData> points = GroupFactionQuestPointCurrency();
    if (points && icon && icon->GetSprite())
        InventoryModalsScript::ShowGeneric({.picture = icon->GetSprite(),
            .title = points->CurrencyNameUnlocalized(),
            .description = points->Description,
            .amount = amount});
}

void GroupFactionQuestManager::TryShowToast(const Value& data)
{
    if (SceneFlowManager::InBattleScene()) queueGroupQuestToast.Add(data);
    else ToastController::ShowProgressToast(R26_ProgressToastType::GroupFactionQuest, data);
}
void GroupFactionQuestManager::ShowQueueToast()
{
    for (const Value& data : std::exchange(queueGroupQuestToast, {}))
        ToastController::ShowProgressToast(R26_ProgressToastType::GroupFactionQuest, data);
}
