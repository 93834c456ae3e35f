/*
 * Turns the rewards of one gacha event into the rows of a scrolling list and opens a detail view
 * for a tapped reward. PushRoutine takes the event from the screen info, and Populate filters and
 * sorts its rewards, cuts them into tiers and collects headers and reward rows in _lstData. The
 * order in which rows are added there is the order of the list. Every row carries a callback to
 * PopulateGachaRewardTileUI, which fills the cell that fits the row's layout and leads its taps to
 * OnRewardClicked. mButtonActive is shared by taps and closing: whichever comes first clears it,
 * and OnFocus or a new push sets it again.
 */
#include "gacha/loot/GachaLootTableController_r7.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Sort.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/GachaFeaturedItem.h"
#include "gacha/GrabBagToolTipController_r25.h"
#include "gacha/loot/GachaRewardCell.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "superstars/posters/PosterManagementController.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/ShardData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/PopupFrameController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

#include <tuple>

using Tier = GachaRewardPoster::DisplayTier;
using Place = GachaCellIndexInGroup;

DESCRIBE(GachaLootTableController_r7)
{
    TEMPLATE("Prefabs/frontEnd_gacha_table");
    FIELDS(multiScrollerController, expirationTimeGroup, expirationTime, infoButton, toolTipInfo)
    OPTIONAL_FIELDS(subtitle)
}

static const ScreenFacts s_facts("frontEnd_gacha_table", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

// Static, so it outlives the screen and is shared by its instances: it keeps the order of the
// event that was populated last.
Map<std::string, int> GachaLootTableController_r7::featuredWrestlerOrder;

// ---- Coming and going

Routine GachaLootTableController_r7::PushRoutine(Ptr<ScreenInfo> info)
{
    // Without info there is no event. The screen is still pushed then, but nothing is filled in,
    // and Populate can rely on both the status and its Event being there.
    gachaEvent = info ? info->TryGet<Ptr<GachaEventStatus>>(GACHA_EVENT) : nullptr;
    mButtonActive = true;
    if (gachaEvent && gachaEvent->Event) {
        // The container is emptied before the rates go in, so that nothing from an earlier push
        // stands beside them.
        Empty(toolTipInfo->toolTipContainer);
        toolTipInfo->Populate(gachaEvent->Event->GetDropRateByLeague(PlayerInfoScript::League().CurrentLeagueLevel()));
        Populate();
    }
    // The info is moved away here, so whatever is needed from it has to be read above.
    return PopupContentScreen::PushRoutine(std::move(info));
}

void GachaLootTableController_r7::OnFocus()
{
    mButtonActive = true;
    PopupContentScreen::OnFocus();
}

void GachaLootTableController_r7::CloseScreen()
{
    // The exchange lets the first call through and turns a second one into nothing. A tap that
    // opened something has cleared the flag too, so closing waits until OnFocus has set it again.
    if (!std::exchange(mButtonActive, false)) return;
    Switch(expirationTimeGroup, false);
    Switch(infoButton, false);
    PopupContentScreen::CloseScreen();
}

void GachaLootTableController_r7::ShowTimeLeft()
{
    // An event may be limited in time and yet hide its timer; the group is shown when it is
    // limited and does not hide it.
    const bool isShown = !gachaEvent->Event->HideTimer && gachaEvent->LimitedTimeGacha;
    Switch(expirationTimeGroup, isShown);
    if (!isShown) return;
    // An event that has just run out can give a negative number, which is shown as 0.
    const int left = std::max(GachaEventDataManager::GetEventGachaTimeLeft(gachaEvent), 0);
    Write(expirationTime, PlayerInfoScript::BuildSeasonDaysString(left));
}

// ---- What it lists

static bool IsListed(const Ptr<RewardEntry>& reward)
{
    // The type test is a range over the enum, so the order of the values between Poster and
    // SkillRuneGen matters: a new one put between them gets listed. Rewards without a RewardPoster
    // are refused because their tier is read from it.
    const InventoryItemType type = reward->GetItemType();
    return reward->ItemRewarded && reward->ItemRewarded->RewardPoster && type >= InventoryItemType::Poster &&
           type <= InventoryItemType::SkillRuneGen;
}
// Follows two pointers without a test. Rewards must have passed IsListed first, as those in
// Populate have.
static Tier TierOf(const RewardEntry& reward) { return reward.ItemRewarded->RewardPoster->displayTier; }

void GachaLootTableController_r7::CacheFeaturedWrestlerOrder()
{
    // Places count superstars, not featured items: with a superstar, a currency and another
    // superstar the two superstars get 0 and 1. A group that is featured twice still uses up a
    // number.
    featuredWrestlerOrder.clear();
    int place = 0;
    for (int i = 0; i < gachaEvent->Event->GetFeaturedItemCount(); ++i)
        if (const Ptr<GachaFeaturedItem> item = gachaEvent->Event->GetFeaturedItem(i))
            if (const Ptr<WrestlerData> superstar = item->item->GetRecruit()) featuredWrestlerOrder.Set(superstar->GroupID(), place++);
}

int GachaLootTableController_r7::GetFeaturedWrestlerOrder(std::string_view groupID) { return featuredWrestlerOrder.Get(groupID, -1); }

void GachaLootTableController_r7::Populate()
{
    GachaEventData& event = *gachaEvent->Event;
    Switch(infoButton, MiscParams::Instance().GachaOddsTurnOn);
    if (popupFrame) popupFrame->ChangeTitleText(event.Name);
    Write(subtitle, ZQXLocalization::Get(event.LootTableDescription));
    // The subtitle is switched by the key, not by the translated text: an event without a
    // description key hides it.
    Switch(subtitle, !event.LootTableDescription.empty());
    CacheFeaturedWrestlerOrder();

    // Posters first, the best of a tier before the others; then shards, skins and the rest as the event has them.
    Rewards rewards = event.GetPossibleRewards(event.leagueLevel());
    // This has to come before the tiers are read below, since TierOf needs the poster that
    // IsListed checks for.
    rewards.RemoveIf([](const Ptr<RewardEntry>& reward) { return !IsListed(reward); });
    // Tuples compare from left to right, and the minus signs put high values first: a poster of
    // rarity 5 gives (0, -5, ...) and comes before one of rarity 4 with (0, -4, ...). Tier and
    // then amount decide between equal rarities. Other items have zeros after their group, so
    // within a group they tie.
    const auto rank = [](const Ptr<RewardEntry>& reward) {
        const InventoryItem& item = *reward->ItemRewarded;
        const bool isPoster = item.ItemType == InventoryItemType::Poster;
        const int group = isPoster ? 0 : item.ItemType == InventoryItemType::Shard ? 1 : item.ItemType == InventoryItemType::Skin ? 2 : 3;
        return std::tuple(group, isPoster ? -item.Rarity : 0, isPoster ? -item.Tier() : 0, isPoster ? -reward->Amount : 0);
    };
    // The sort must be stable, or tied shards, skins and other items would lose the order that the
    // event gave them.
    StableSort(rewards, [&](const Ptr<RewardEntry>& a, const Ptr<RewardEntry>& b) { return rank(a) < rank(b); });

    _lstData.clear();
    // Walks the enum by its numbers from the featured tier down to RARITY1. A reward whose tier
    // lies outside that range gets no row.
    for (int tier = int(Tier::RARITYFEATURED); tier >= int(Tier::RARITY1); --tier) {
        // RemoveIf changes the list, so every tier starts from a fresh copy, which keeps the
        // sorted order.
        Rewards ofTier = rewards;
        ofTier.RemoveIf([&](const Ptr<RewardEntry>& reward) { return int(TierOf(*reward)) != tier; });
        if (!ofTier.empty()) AddTier(Tier(tier), ofTier);
    }
    // The rows go to the scroller once they are complete, and the reset follows the new data.
    multiScrollerController->SetData(_lstData);
    multiScrollerController->Reset(false);
    ShowTimeLeft();
}

void GachaLootTableController_r7::AddTier(Tier tier, const Rewards& rewards)
{
    // The key is made from the name of the enum value, so renaming a tier needs a new text as
    // well. A tier whose text is empty is left out with its rewards, not just its header.
    const std::string title = ZQXLocalization::Get("!!GACHA_" + NameOf(tier) + "_STRING");
    if (title.empty()) return;
    AddHeader(title);
    // Gives a filtered copy and leaves the tier's own list whole for the next filter; the sorted
    // order survives.
    const auto only = [&](auto isWanted) {
        Rewards some = rewards;
        some.RemoveIf([&](const Ptr<RewardEntry>& reward) { return !isWanted(*reward); });
        return some;
    };
    const auto isOther = [](const RewardEntry& reward) {
        const InventoryItemType type = reward.GetItemType();
        return type != InventoryItemType::Poster && type != InventoryItemType::Shard && type != InventoryItemType::Skin;
    };
    // These calls fix the order below the header: superstar posters, training point posters,
    // shards, skins, then the rest. An empty group adds no rows.
    PopulateWrestlerPosterRewardTile(only([](const RewardEntry& reward) { return reward.IsSSPoster(); }));
    PopulateOtherItemRewardTileData(only([](const RewardEntry& reward) { return reward.IsTPPoster(); }), GachaRewardType::TP);
    PopulateShardRewardTileData(only([](const RewardEntry& reward) { return reward.IsShard(); }));
    PopulateOtherItemRewardTileData(
        only([](const RewardEntry& reward) { return reward.GetItemType() == InventoryItemType::Skin; }), GachaRewardType::Skin);
    PopulateOtherItemRewardTileData(only(isOther), GachaRewardType::SoftCurrency);
}

void GachaLootTableController_r7::AddHeader(const std::string& title)
{
    const auto row = New<GachaRewardTileData>();
    row->layout = GachaRewardLayout::Header;
    // This title is what the header shows unless the event is one of the player's league;
    // PopulateGachaRewardTileUI then puts the league text in its place.
    row->title = title;
    row->DataPopulateCallback = Bind(this, &GachaLootTableController_r7::PopulateGachaRewardTileUI);
    _lstData.Add(row);
}

static GachaLootTableController_r7::Rewards Pair(const GachaLootTableController_r7::Rewards& rewards, int first)
{
    // The first index must exist; the second is added if there is one, so the last of an odd list
    // comes back alone.
    GachaLootTableController_r7::Rewards pair{rewards[size_t(first)]};
    if (first + 1 < rewards.Count()) pair.Add(rewards[size_t(first) + 1]);
    return pair;
}

// With an odd number the best one stands alone.
void GachaLootTableController_r7::PopulateWrestlerPosterRewardTile(const Rewards& posters)
{
    // With 5 posters start is 1: the first takes a row of its own, then pairs begin at 1 and 3.
    // With 4 it is 0 and pairs begin at 0 and 2. The list arrives sorted, so index 0 is the best.
    const int count = posters.Count(), start = count % 2;
    if (start == 1) CreateDoubleRewardTile({posters[0]}, GachaRewardType::Wrestler, Place::Top);
    for (int i = start; i < count; i += 2) {
        // The last pair begins at count - 2 and the one before it at count - 4, so the test
        // against count - 3 separates them. For 6 posters the pairs at 0, 2 and 4 become Top,
        // Middle and Bottom; a lone pair of 2 stays Top.
        const Place place = i == 0 ? Place::Top : i < count - 3 ? Place::Middle : Place::Bottom;
        CreateDoubleRewardTile(Pair(posters, i), GachaRewardType::Wrestler, place);
    }
}

void GachaLootTableController_r7::PopulateOtherItemRewardTileData(const Rewards& rewards, GachaRewardType type)
{
    // A single reward may join a row that is already listed, while two or more are laid out in
    // pairs: 3 rewards make a row of two and a row of one.
    if (rewards.size() == 1) return PopulateNormalReward(rewards[0], type);
    for (int i = 0; i < rewards.Count(); i += 2) CreateDoubleRewardTile(Pair(rewards, i), type, Place::Bottom);
}

void GachaLootTableController_r7::CreateDoubleRewardTile(const Rewards& pair, GachaRewardType type, GachaCellIndexInGroup place)
{
    const auto row = New<GachaRewardTileData>();
    row->type = type;
    row->layout = GachaRewardLayout::Cell;
    row->idxInGroup = place;
    // The first entry speaks for both, since the callers pass rewards of one tier. The pair must
    // therefore not be empty.
    row->Tier = TierOf(*pair[0]);
    row->lstRewardEntry = pair;
    for (int i = 0; i < pair.Count(); ++i) {
        const RewardEntry& reward = *pair[size_t(i)];
        row->lstItemReward.Add(reward.ItemRewarded);
        const bool isSuperstar = type == GachaRewardType::Wrestler;
        // For superstars this slot holds a number made from the recruit's tier and rarity instead
        // of a quantity. Its index matches that of the item in lstItemReward.
        row->amount[size_t(i)] = isSuperstar ? GachaRewardTileData::TierAndRarityToInt(*reward.GetRecruit()) : reward.Amount;
    }
    row->DataPopulateCallback = Bind(this, &GachaLootTableController_r7::PopulateGachaRewardTileUI);
    _lstData.Add(row);
}

static GachaLootTableController_r7::Row MakeRow(const Ptr<RewardEntry>& reward, GachaRewardType type)
{
    const auto row = New<GachaRewardTileData>();
    row->type = type;
    row->itemRewarded = reward->ItemRewarded;
    // The range starts as a single amount, and Widen is called on the row for further rewards of
    // the same kind.
    row->min = row->max = reward->Amount;
    row->Tier = TierOf(*reward);
    return row;
}

void GachaLootTableController_r7::PopulateNormalReward(const Ptr<RewardEntry>& reward, GachaRewardType type)
{
    // Looks through the rows listed so far; on a match the amount goes into that row and no new
    // one is added.
    if (const Row known = GroupGachaRewardTileData(_lstData, type, *reward)) return known->Widen(reward->Amount);
    const Row row = MakeRow(reward, type);
    row->DataPopulateCallback = Bind(this, &GachaLootTableController_r7::PopulateGachaRewardTileUI);
    _lstData.Add(row);
}

// One for each superstar, with the range of its amounts; two in a row.
void GachaLootTableController_r7::PopulateShardRewardTileData(const Rewards& shards)
{
    // Collected apart from _lstData because the tiles have to be merged before they can be paired.
    // Shards of superstar A for 5 and 10 and of B for 5 make two tiles, which share one row.
    List<Row> rows;
    for (const Ptr<RewardEntry>& reward : shards) {
        if (const Row known = GroupGachaRewardTileData(rows, GachaRewardType::Shard, *reward)) {
            known->Widen(reward->Amount);
            continue;
        }
        const Row row = MakeRow(reward, GachaRewardType::Shard);
        // Keeps the first entry of a superstar; later ones change the tile's range but are not
        // added here.
        row->lstRewardEntry = {reward};
        rows.Add(row);
    }
    for (int i = 0; i < rows.Count(); i += 2) {
        const auto pair = New<GachaRewardTileData>(); // it holds the tiles; one that held itself would never go
        pair->type = GachaRewardType::Shard;
        pair->layout = GachaRewardLayout::Cell;
        pair->idxInGroup = Place::Bottom;
        pair->Tier = rows[size_t(i)]->Tier;
        // The bound stops at the end of the list: with 3 tiles the second row holds one.
        for (int j = i; j < std::min(i + 2, rows.Count()); ++j) {
            const Row& tile = rows[size_t(j)];
            pair->lstItemReward.Add(tile->itemRewarded);
            pair->lstRewardEntry.AddAll(tile->lstRewardEntry);
            pair->lstGachaRewardTile.Add(tile);
        }
        pair->DataPopulateCallback = Bind(this, &GachaLootTableController_r7::PopulateGachaRewardTileUI);
        _lstData.Add(pair);
    }
}

GachaLootTableController_r7::Row GachaLootTableController_r7::GroupGachaRewardTileData(
    const List<Row>& rows, GachaRewardType type, const RewardEntry& reward)
{
    // Works on a copy of the list, so the caller's rows stay. Headers are left out because they
    // stand for no reward and AddHeader gives them no tier.
    List<Row> ofTier = rows;
    ofTier.RemoveIf([&](const Row& row) { return row->Tier != TierOf(reward) || row->layout == GachaRewardLayout::Header; });
    return GachaRewardTileData::FindSame(ofTier, type, *reward.ItemRewarded);
}

// ---- Its rows

void GachaLootTableController_r7::PopulateGachaRewardTileUI(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> object)
{
    const Row data = As<GachaRewardTileData>(row);
    const auto tapped = Bind(this, &GachaLootTableController_r7::OnRewardClicked);
    switch (data->layout) {
    case GachaRewardLayout::Cell: {
        const Ref<GachaRewardCell> cell = object->GetComponent<GachaRewardCell>();
        cell->OnClickCallback = tapped;
        return cell->Populate(data);
    }
    case GachaRewardLayout::Header: {
        const int level = PlayerInfoScript::League().CurrentLeagueLevel();
        // In an event of the player's league every header reads the league text with the level,
        // and the tier titles are not used.
        const bool isOfLeague = GachaEventDataManager::IsOfPlayersLeague(*gachaEvent->Event);
        return object->GetComponent<GroupRewardHeader>()->Populate(
            isOfLeague ? ZQXLocalization::Fill("!!R42_LEAGUE_LOOT", level) : data->title, isOfLeague ? std::to_string(level) : "");
    }
    case GachaRewardLayout::Tile: {
        const Ref<GachaRewardTileScript> tile = object->GetComponent<GachaRewardTileScript>();
        tile->OnClickCallback = tapped;
        return tile->Populate(data);
    }
    }
}

// ---- Taps

// The poster of the superstar who wears it.
static Ptr<PosterData> FindPosterFor(const Ptr<SkinData>& skin)
{
    // A null skin matches no poster, so the caller gets null for it just as for a skin whose
    // superstar has none.
    return PosterDataManager::Instance().GetPosterData().Find([&](const Ptr<PosterData>& poster) {
        const Ptr<WrestlerData> superstar = skin ? poster->WrestlerToRecruit() : nullptr;
        return superstar && superstar->GroupID() == skin->SSGroupID();
    });
}

void GachaLootTableController_r7::OnRewardClicked(Ref<GachaRewardTileScript> tile)
{
    if (!mButtonActive) return;
    const InventoryItemType type = tile->Item() ? tile->Item()->ItemType : InventoryItemType::None;
    // One branch yields a temporary, so the result is a copy in both cases, and the const
    // reference keeps it alive to the end of the method. A tile without an item gives an empty
    // one, whose type is taken as None above.
    const InventoryItem& item = tile->Item() ? *tile->Item() : InventoryItem();
    const int amount = tile->Data()->max;
    const auto openPoster = [this](Map<std::string, Any> info) {
        mButtonActive = false; // nothing else opens before it is there
        UIManager::Instance()->QueuePush("frontEnd_poster_detail", New<ScreenInfo>(std::move(info)));
    };
    switch (tile->Type()) {
    case GachaRewardType::Wrestler:
    case GachaRewardType::TP: {
        if (type != InventoryItemType::Poster) return;
        // A superstar's poster opens the detail screen; a training point poster is wrapped
        // together with its points and shown in a window without buttons.
        if (!item.Poster->IsTPPoster()) return openPoster({{"poster", item.Poster}});
        const auto points = New<InventoryPosterData>();
        points->poster = item.Poster;
        points->tp = item.Poster->TrainingPoint();
        mButtonActive = false;
        return InventoryModalsScript::ShowPoster(points, {.noButtons = true}, 1);
    }
    case GachaRewardType::Shard:
        // The test comes before the flag is cleared, here and in the cases below. A tap that opens
        // nothing brings no OnFocus to set the flag again, so it would leave the list dead.
        if (!item.Shard) return;
        mButtonActive = false;
        return InventoryModalsScript::ShowShard(item.Shard, amount, {}, tile->GetShardAmountString());
    case GachaRewardType::Skin:
        // A skin is shown on the poster of its superstar, opened at the skin tab. If no poster is
        // found the flag stays set and other tiles can still be tapped.
        if (const Ptr<PosterData> poster = FindPosterFor(item.Skin))
            openPoster({{"poster", poster}, {"tab", PosterManagementController::Tab::Skin}});
        return;
    case GachaRewardType::Evo:
        if (!item.Token) return;
        mButtonActive = false;
        return InventoryModalsScript::ShowToken(item.Token, amount, {.noButtons = true});
    case GachaRewardType::HealthPack:
    case GachaRewardType::HardCurrency:
    case GachaRewardType::SoftCurrency:
        if (!item.Currency) return;
        mButtonActive = false;
        return InventoryModalsScript::ShowLoot(item.Currency, amount, {.noButtons = true});
    case GachaRewardType::GrabBag: return;
    }
}
