/*
 * Turns a server's reward list into RewardManager::QuestRewards and publishes the result. Both
 * quest parsers work from the back: TakeLast removes the trailing fields one by one, and whatever
 * remains in front is loot. The order of these calls is therefore the format itself, and one read
 * too many or too few would shift every field after it. Unreadable elements become zero or null,
 * so one bad record does not stop the rest.
 */
#include "campaign/PVERewards.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/results/RewardManager.h"
#include "campaign/CampaignEvents.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/RewardEntry.h"

using Converter = Ptr<RewardEntry> (*)(const Value& record);

// Null when the list has run out.
static Value TakeLast(ValueList& list)
{
    if (list.empty()) return {};
    Value last = std::move(list.back());
    list.pop_back();
    return last;
}

static std::string TextOrEmpty(const Value& element) { return element.IsText() ? element.Text() : std::string(); }

static int NumberOrZero(const Value& element)
{
    try {
        return element.To<int>();
    } catch (const ValueError&) {
        return 0;
    }
}

// None for an empty record, and for one that cannot be read.
static Ptr<RewardEntry> ReadRecord(const Value& element, Converter convert = &RewardEntry::GachaResultToRewardEntry)
{
    // Both the parser and the converter may throw, so both stay inside the try.
    try {
        return convert(Json::Parse(TextOrEmpty(element)));
    } catch (const std::exception&) {
        return nullptr;
    }
}

// The older form of a guaranteed reward: "HardCurrency:10", or only the item for one of it.
static Ptr<RewardEntry> ReadIdAndAmount(const std::string& descriptor)
{
    // Split has to give at least one part even for an empty text, because an exhausted list ends
    // up here with an empty descriptor.
    const List<std::string> parts = Split(descriptor, ':');
    const std::string_view id = Trim(parts[0]);
    if (id.empty() || id.starts_with('{')) return nullptr; // a damaged record is no id
    int amount = 0;
    // An unreadable amount also counts as one: "HardCurrency:x" gives 1, while "HardCurrency:0"
    // keeps its 0.
    if (parts.size() < 2 || !TryParseNumber(parts[1], amount)) amount = 1;
    return New<RewardEntry>(id, amount);
}

// The server turns the poster of a superstar whom the player has into shards; those are what is shown.
static Ptr<RewardEntry> AsShown(const Ptr<RewardEntry>& reward)
{
    const bool isConverted = reward && reward->ConvertedToItem && reward->ConvertedToItem->Amount > 0;
    return isConverted && reward->IsSSPoster() ? reward->ConvertSSPosterRewardToShardReward(reward->ConvertedToItem->Amount) : reward;
}

static List<Ptr<RewardEntry>> ReadLoot(const ValueList& records, PVERewardSource source)
{
    const Converter convert =
        source == PVERewardSource::Match ? &RewardEntry::GachaResultToRewardEntry : &RewardEntry::GachaResultToRewardEntry_r25;
    List<Ptr<RewardEntry>> loot;
    for (const Value& record : records) {
        if (Ptr<RewardEntry> reward = ReadRecord(record, convert)) loot.Add(std::move(reward));
        else LogWarning("Bad gacha reward: " + TextOrEmpty(record));
    }
    return loot;
}

static void Publish(const RewardManager::QuestRewards& rewards, PVERewardSource source)
{
    // Stored before the event goes out, so that a listener reading mQuestRewards finds these
    // rewards and not the previous ones.
    RewardManager::mQuestRewards = rewards;
    if (source != PVERewardSource::Match) ICMultiplayerEvent::onUseAmbush(true, rewards.ItemLooted);
    PlayerInfoScript::Resources().GetBeltRuneManager()->UpdateLocalCacheAfterGotReward(false);
}

void ParsePVERewards(ValueList list, PVERewardSource source)
{
    const std::string descriptor = TextOrEmpty(TakeLast(list));
    const Ptr<RewardEntry> record = ReadRecord(descriptor);
    RewardManager::QuestRewards rewards;
    rewards.GuaranteedRewardEntry = record ? AsShown(record) : ReadIdAndAmount(descriptor);
    if (!descriptor.empty() && !rewards.GuaranteedRewardEntry) LogWarning("Bad guaranteed reward descriptor: " + descriptor);

    // For a match, [a, b, 50, "HardCurrency:10"] gives up the descriptor, then XP 50, and leaves a
    // and b as loot. Without a match this read must be skipped, or it would swallow the last piece
    // of loot.
    if (source == PVERewardSource::Match) rewards.XP = NumberOrZero(TakeLast(list));
    rewards.ItemLooted = ReadLoot(list, source);
    // It is listed twice but read once, because reading a reward may give the player something.
    if (source == PVERewardSource::AutoClear && record) rewards.ItemLooted.Add(record);
    Publish(rewards, source);
}

void ParsePVERewardsR46(ValueList list, PVERewardSource source)
{
    RewardManager::QuestRewards rewards;
    // With [..., 50, r1, r2, 2] this takes r2, then r1, so the rewards are stored in reverse, and
    // 50 is next in line for XP. An unreadable record still uses up one of the count, which keeps
    // the later fields in step.
    for (int left = NumberOrZero(TakeLast(list)); left > 0 && !list.empty(); --left)
        if (const Ptr<RewardEntry> reward = ReadRecord(TakeLast(list))) rewards.OneTimeRewardR46.Add(AsShown(reward));
    if (source == PVERewardSource::Match) rewards.XP = NumberOrZero(TakeLast(list));
    rewards.BattleCurrencyRewardR46 = ReadRecord(TakeLast(list));
    rewards.BattleCurrencyRewardByEnforcer = ReadRecord(TakeLast(list));
    rewards.ItemLooted = ReadLoot(list, source);
    Publish(rewards, source);
}

List<Ptr<RewardEntry>> ParseLeaderboardRewards(std::string_view text)
{
    List<Ptr<RewardEntry>> rewards;
    for (const std::string& item : Split(text, ',')) {
        const List<std::string> parts = Split(item, ':');
        int amount = 0;
        // Stricter than ReadIdAndAmount: no amount of one is assumed here.
        if (parts.size() > 1 && TryParseNumber(parts[1], amount)) rewards.Add(New<RewardEntry>(Trim(parts[0]), amount));
    }
    return rewards;
}
