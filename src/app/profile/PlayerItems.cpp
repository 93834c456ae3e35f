// LKResourceData: posters, tokens, skins and the rest of the inventory.
#include "app/profile/LKResourceData.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "app/startup/SpindleSessionManager.h"
#include "battle/rules/Enums.h"
#include "core/ToLimited.h"
#include "data/MiscParams.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayerEvent.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "superstars/model/BadgeItem.h"
#include "superstars/model/ShardConversionCacheData.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EvoTableData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/skins/NewSkinsStackManager.h"
#include "ui/popups/ToastController.h"

static constexpr std::string_view kColorTP = "TP_Color_", kShardStash = "SS_TP_Pool_Stash_";

// ---- News of the server: { category: { item: amount, or [amount, change, value for the reports] } }

namespace {

struct ItemNews {
    std::string id;
    int64_t amount = 0, change = 0;
    std::optional<double> value;
    bool isList = false;
    std::string paidAs; // the currency for which a belt or rune was broken up
    Ptr<LKAnalyticsTransaction> why;
};

ItemNews ReadNews(const std::string& id, const Value& from, const Ptr<LKAnalyticsTransaction>& why)
{
    ItemNews news{id};
    news.why = why;
    if (!from.IsList()) {
        news.amount = ToLimited(from);
        return news;
    }
    news.isList = true;
    const ValueList& values = from.List();
    if (values.size() > 0) news.amount = ToLimited(values[0]);
    if (values.size() > 1) news.change = ToLimited(values[1]);
    if (values.size() > 2 && values[2].IsText()) news.paidAs = values[2].Text();
    if (values.size() > 2 && values[2].IsNumber()) news.value = values[2].To<double>();
    return news;
}

void ApplyCurrency(LKResourceData& resources, const ItemNews& news)
{
    // What the player owned already is no news for the reports.
    const bool isFirstLoad = !news.change && SpindleSessionManager::Instance() && !SpindleSessionManager::Instance()->IsPlayerDataInitDone;
    if (isFirstLoad) resources.SetCurrencyToInventoryLocal(news.id, news.amount, LKAnalyticsTransaction::IGNORE());
    else resources.SetCurrencyToInventoryLocal(news.id, news.amount, news.why, /*ignoreToast=*/false, news.value);
    if (news.id == "InvasionEnergy") ICMultiplayerEvent::onUpdateInvasionEnergyData();
}
void ApplyToken(LKResourceData& resources, const ItemNews& news)
{
    resources.SetTokenToInventory(news.id, news.amount, news.why, news.value);
}
void ApplyPoster(LKResourceData& resources, const ItemNews& news)
{
    resources.SetPosterToInventory(news.id, news.amount, news.why, news.value);
}
void ApplySkin(LKResourceData& resources, const ItemNews& news)
{
    if (Ptr<SkinData> skin = SkinDataManager::Instance().GetData(news.id)) resources.AddSkinsLocal({skin}, news.why, news.value);
}
void ApplyShards(LKResourceData& resources, const ItemNews& news)
{
    resources.R29_AddShards(news.id, news.amount, news.why ? news.why : LKAnalyticsTransaction::IGNORE());
}
void ApplyVip(LKResourceData&, const ItemNews& news)
{
    PlayerVipInfoManager::Instance()->SetVipInfo(news.id, news.amount, false);
    const Ptr<CurrencyData> row = CurrencyDataManager::Instance().GetData(news.id);
    LKAnalyticsManager::TrackGameTransaction(news.id, row ? row->CurrencyName() : "VIP Points", news.change, news.amount, news.why);
}
void Report(LKResourceData&, const ItemNews& news)
{
    LKAnalyticsManager::TrackGameTransaction(news.id, news.id, news.change, news.amount, news.why);
}
void ApplyOther(LKResourceData& resources, const ItemNews& news)
{
    if (news.id.starts_with(kColorTP)) {
        resources.SetColorTPToInventory(std::string_view(news.id).substr(kColorTP.size()), ToInt(news.amount), news.why, news.value);
    } else if (news.id == "RankXP") {
        LKPlayerData& player = PlayerInfoScript::Player();
        const int before = player.GetPlayerRank();
        player.SetPlayerRankXP(news.amount, news.why);
        if (before + 1 == MiscParams::Instance().MinLvlForBelt && player.GetPlayerRank() != before) BeltRuneBadge_R39::UpdateBadgeDict();
    } else if (news.id == "FactionXP") {
        Report(resources, news);
    }
}
void ReportDust(LKResourceData& resources, const ItemNews& news)
{
    if (!news.isList) return;
    if (news.paidAs.empty()) return Report(resources, news);
    LKAnalyticsManager::R39TrackDustMultiple(news.id, news.paidAs, news.change, news.amount, news.why);
}

constexpr struct {
    std::string_view category;
    void (*apply)(LKResourceData&, const ItemNews&);
} kCategories[] = {
    {"Currency", ApplyCurrency},
    {"Token", ApplyToken},
    {"Poster", ApplyPoster},
    {"Skins", ApplySkin},
    {"SS_TP_Pool_Stash", ApplyShards},
    {"Vip", ApplyVip},
    {"None", ApplyOther},
    {"Belt", Report},
    {"BuffRune", Report},
    {"SkillRune", Report},
    {"Dusted", ReportDust},
};

}

void LKResourceData::ProcessUpdateInventory(const Value& update, Transaction why)
{
    CacheShardConversionTransaction(why);
    for (const auto& [category, items] : update.Map()) {
        const auto* known =
            std::find_if(std::begin(kCategories), std::end(kCategories), [&](const auto& row) { return row.category == category; });
        if (known == std::end(kCategories) || !items.IsMap()) continue;
        for (const auto& [id, value] : items.Map())
            Guarded("what the player owns: " + id, [&] { known->apply(*this, ReadNews(id, value, why)); });
    }
}

// ---- Posters

static void ReportPosters(const LKResourceData& resources, const PosterData& poster, int64_t change, int64_t now,
    LKResourceData::Transaction why, std::optional<double> value = {})
{
    if (!change) return;
    LKAnalyticsManager::TrackGameTransaction(
        poster.ID, poster.Name(), change, now, why, LKAnalyticsManager::GenderOf(poster.WrestlerToRecruit()), value);
    LKAnalyticsManager::SetProperty("posters_balance", resources.GetTotalPosterCount());
}
static void MarkNewSuperstar(const Ptr<PosterData>& poster)
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    badges->UpdateNewSSBadge(poster);
    badges->DispatchRosterBadgeChanged(0);
}

void LKResourceData::SetPosterToInventory(std::string_view id, int64_t amount, Transaction why, std::optional<double> value)
{
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(id, true);
    if (!poster) return;
    const int* known = Posters.Find(poster);
    const int64_t change = amount - (known ? *known : 0);
    if (known && amount < 1) Posters.Remove(poster);
    else Posters.Set(poster, ToInt(amount));
    if (!known) MarkNewSuperstar(poster);
    if (change > 0) ToastController::ShowItemReceived();
    ReportPosters(*this, *poster, change, amount, why, value);
}

void LKResourceData::AddPosterLocal(const Ptr<PosterData>& poster, int count, Transaction why)
{
    if (poster->IsTPPoster()) return AddColorTPToInventory(NameOf(poster->AbilityColor()), count * poster->TrainingPoint(), why);
    const bool isNew = !Posters.Contains(poster);
    const int now = Posters.Make(poster) += count;
    if (isNew) MarkNewSuperstar(poster);
    ReportPosters(*this, *poster, count, now, why);
}

void LKResourceData::RemovePosterLocal(const Ptr<PosterData>& poster, int count, Transaction why)
{
    int* owned = Posters.Find(poster);
    if (!owned || *owned < count) return;
    *owned -= count;
    ReportPosters(*this, *poster, -count, *owned, why);
}

int LKResourceData::GetTotalPosterCount() const
{
    int sum = 0;
    for (const auto& [poster, count] : Posters)
        if (poster->WrestlerToRecruit()) sum += count;
    return sum;
}

// ---- Tokens

static void ReportTokens(const LKResourceData& resources, const TokenData& token, int64_t change, int64_t now,
    LKResourceData::Transaction why, const Value& extra = {}, std::optional<double> value = {})
{
    if (!change) return;
    LKAnalyticsManager::TrackGameTransaction(token.ID, token.Name, change, now, why, extra, value);
    LKAnalyticsManager::SetProperty("evo_tokens", resources.GetAllTokenCount());
}

void LKResourceData::SetTokenToInventory(std::string_view id, int64_t amount, Transaction why, std::optional<double> value)
{
    const Ptr<TokenData> token = TokenDataManager::Instance().GetData(id);
    if (!token) return;
    const int64_t change = amount - GetTokenCount(token);
    Tokens.Set(token, ToInt(amount));
    if (change > 0) ToastController::ShowItemReceived();
    Value extra;
    const Value* superstar = why && why->extra_info.IsMap() ? why->extra_info.Find("context") : nullptr;
    if (superstar && superstar->IsText()) extra = LKAnalyticsManager::GenderOf(WrestlerDataManager::Instance().GetData(superstar->Text()));
    ReportTokens(*this, *token, change, amount, why, extra, value);
}
void LKResourceData::AddTokenLocal(const Ptr<TokenData>& token, int delta, Transaction why)
{
    const int now = Tokens.Make(token) += delta;
    ReportTokens(*this, *token, delta, now, why);
}
void LKResourceData::RemoveTokenLocal(const Ptr<TokenData>& token, int count, Transaction why)
{
    if (Tokens.Contains(token) && GetTokenCount(token) >= count) AddTokenLocal(token, -count, why);
}
int LKResourceData::GetAllTokenCount() const
{
    int sum = 0;
    for (const auto& [token, count] : Tokens) sum += count;
    return sum;
}

// ---- Skins

static std::string SkinNameOf(const SkinData& skin) { return skin.SkinVisual() ? skin.SkinVisual()->SkinName() : std::string(skin.ID); }

void LKResourceData::AddSkinsLocal(const List<Ptr<SkinData>>& skins, Transaction why, std::optional<double> value)
{
    if (skins.empty()) return;
    const Ptr<WrestlerItem> wearer = GetWrestlerBySSGroupID(skins[0]->SSGroupID());
    const Value extra = wearer ? LKAnalyticsManager::GenderOf(wearer->Form) : Value();
    for (const Ptr<SkinData>& skin : skins) {
        const std::string id(skin->ID);
        if (!Skins.Contains(skin)) {
            Skins.Add(skin);
            LKAnalyticsManager::TrackGameTransaction(id, SkinNameOf(*skin), 1, 1, why, extra, value);
        }
        if (wearer && !wearer->acquiredSkinIDs.Contains(id)) wearer->acquiredSkinIDs.Add(id);
        NewSkinsStackManager::Add(id);
    }
    BadgingSystemManager_R48::TellRoster();
    PlayerInfoScript::Instance()->SaveLK();
}

void LKResourceData::RemoveSkinsLocal(const List<std::string>& ids, Transaction why)
{
    if (ids.empty()) return;
    const Ptr<SkinData> first = SkinDataManager::Instance().GetData(ids[0]);
    const Ptr<WrestlerItem> wearer = first ? GetWrestlerBySSGroupID(first->SSGroupID()) : nullptr;
    for (const std::string& id : ids) {
        const Ptr<SkinData> skin = Skins.Find([&](const Ptr<SkinData>& owned) { return owned->ID == id; });
        if (skin) {
            Skins.Remove(skin);
            LKAnalyticsManager::TrackGameTransaction(
                id, SkinNameOf(*skin), -1, 0, why, wearer ? LKAnalyticsManager::GenderOf(wearer->Form) : Value());
        }
        if (wearer) wearer->acquiredSkinIDs.Remove(id);
        NewSkinsStackManager::Remove(id);
    }
    PlayerInfoScript::Instance()->SaveLK();
}

// ---- Badges

static int CountBadges(const List<Ptr<BadgeItem>>& badges, int uniqueId)
{
    return int(std::count_if(badges.begin(), badges.end(), [&](const Ptr<BadgeItem>& badge) { return badge->UniqueId == uniqueId; }));
}
static void ReportBadge(const LKResourceData& resources, const BadgeItem& badge, int change, LKResourceData::Transaction why)
{
    if (badge.Form)
        LKAnalyticsManager::TrackGameTransaction(
            badge.Form->ID, badge.Form->Name, change, CountBadges(resources.Badges, badge.UniqueId), why);
}

void LKResourceData::AddBadge(const Ptr<BadgeItem>& badge, Transaction why)
{
    if (!badge->UniqueId) badge->AssignUniqueId();
    Badges.Add(badge);
    ReportBadge(*this, *badge, 1, why);
}
void LKResourceData::RemoveBadge(const Ptr<BadgeItem>& badge, Transaction why)
{
    const Ptr<BadgeItem> owned = GetBadge(badge->UniqueId);
    if (Badges.Remove(owned)) ReportBadge(*this, *owned, -1, why);
}
Ptr<BadgeItem> LKResourceData::GetBadge(int uniqueId) const
{
    return Badges.Find([&](const Ptr<BadgeItem>& badge) { return badge->UniqueId == uniqueId; });
}

// ---- Shards

void LKResourceData::R29_AddShards(std::string_view stashId, int64_t amount, Transaction why)
{
    if (!stashId.starts_with(kShardStash)) return;
    const Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetData(stashId.substr(kShardStash.size()));
    if (!group) return;
    const int64_t before = ShardDataManager::GetShardAmount(*group);
    ShardDataManager::SetShardAmount(*group, ToInt(amount));
    if (amount != before) LKAnalyticsManager::TrackGameTransaction(group->ShardID(), group->Name(), amount - before, amount, why);
}

void LKResourceData::SetSSTPToInventory(std::string_view groupId, int amount, Transaction why)
{
    const Ptr<WrestlerItem> superstar = GetWrestlerBySSGroupID(groupId);
    if (!superstar) return;
    const int change = amount - std::exchange(superstar->SS_TP_Pool, amount);
    if (change > 0) ToastController::ShowItemReceived();
    if (change)
        LKAnalyticsManager::TrackGameTransaction("SS_TP", groupId, change, amount, why, LKAnalyticsManager::GenderOf(superstar->Form));
}

void LKResourceData::CacheShardConversionTransaction(Transaction why)
{
    if (!why) return;
    GameStateData& state = PlayerInfoScript::State();
    state.shard6sTransaction = nullptr;
    if (why->HasShardConversionGTI() && state.shardConversionCacheData) {
        why->NameAsShardConversion();
        state.shardConversionCacheData->transaction = why;
    } else if (!why->ignoreGameTransactions) {
        state.shard6sTransaction = why;
    }
}

static void ReportShardConversion(const ShardConversionCacheData& cache, int before, int after)
{
    const Ptr<LKAnalyticsTransaction> why = cache.transaction->ForShardConversion();
    auto report = [&](const WrestlerItem& superstar, int change, int now) {
        if (const Ptr<SSGroupData>& group = superstar.Form->SSGroup())
            LKAnalyticsManager::TrackGameTransaction(group->ShardID(), group->Name(), change, now, why);
    };
    if (Ptr<EvoTableData> row = EvoTableDataManager::Instance().GetData(cache.wrestler->Form->EvoParameter()))
        report(*cache.wrestler, row->ShardAmount - before, after);
    for (const auto& [superstar, converted] : cache.converted) report(*superstar, -converted, superstar->GetAmountOfShard() - converted);
}
void LKResourceData::TrySendShardConversionTransaction(int before, int after)
{
    GameStateData& state = PlayerInfoScript::State();
    const Ptr<ShardConversionCacheData> cache = state.shardConversionCacheData; // the reports look at it, too
    if (!cache || !cache->wrestler) return;
    if (cache->transaction && cache->transaction->HasShardConversionGTI())
        Guarded("converted shards", [&] { ReportShardConversion(*cache, before, after); });
    state.shardConversionCacheData = nullptr;
}

// ---- Rewards, and those that come only once

void LKResourceData::AddRewardInventoryItemLocal(const RewardEntry& reward, Transaction why, bool addToCollectedList)
{
    if (!reward.ItemRewarded) return;
    const InventoryItem& item = *reward.ItemRewarded;
    switch (item.ItemType) {
    case InventoryItemType::Badge: AddBadge(item.Badge, why); break;
    case InventoryItemType::Poster: AddPosterLocal(item.Poster, reward.Amount, why); break;
    case InventoryItemType::Token: AddTokenLocal(item.Token, reward.Amount, why); break;
    case InventoryItemType::Currency: AddCurrencyToInventoryLocal(item.Currency->ID, reward.Amount, why); break;
    case InventoryItemType::Skin: AddSkinsLocal({item.Skin}, why); break;
    default: break;
    }
    if (addToCollectedList) AddInventoryItemToCollectedList(reward);
}

// Empty for what has no place in the list.
static std::string CollectedId(const RewardEntry& reward)
{
    if (!reward.ItemRewarded) return {};
    switch (reward.ItemRewarded->ItemType) {
    case InventoryItemType::Poster:
    case InventoryItemType::Badge:
    case InventoryItemType::Token:
    case InventoryItemType::Skin: return reward.ItemRewarded->GetItemID();
    default: return {};
    }
}
bool LKResourceData::IsInventoryItemAlreadyCollected(const RewardEntry& reward) const
{
    if (reward.ItemRewarded && reward.ItemRewarded->ItemType == InventoryItemType::Currency) return true;
    return IsInventoryItemAlreadyCollected(CollectedId(reward));
}
bool LKResourceData::IsInventoryItemAlreadyCollected(std::string_view id) const
{
    return PlayerInfoScript::Progress().AlreadyCollectedItems.Contains(id);
}
void LKResourceData::AddInventoryItemToCollectedList(const RewardEntry& reward)
{
    if (const std::string id = CollectedId(reward); !id.empty()) AddInventoryItemToCollectedList(id);
}
void LKResourceData::AddInventoryItemToCollectedList(std::string_view id)
{
    PlayerInfoScript::Progress().AlreadyCollectedItems.Add(std::string(id));
}
