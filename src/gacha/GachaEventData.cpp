#include "gacha/GachaEventData.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "data/Cells.h"
#include "data/GameConstants.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "events/contests/superstars/CSSData_R44.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "gacha/GachaFeaturedItem.h"
#include "gacha/GachaWeightDataManager.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "superstars/rows/ShardData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SSGroupData.h"
#include "tutorial/TutorialController.h"

// ---- Reading

static std::string PictureOf(const std::string& name) { return name.empty() ? "" : "UI/Gacha/" + name; }

COLUMNS(GachaEventData)
{
    COLUMN("ID", ID)
    COLUMN("Cost", Cost)
    COLUMN("GachaPullOption_1", GachaPullOption1)
    COLUMN("GachaPullOption_2", GachaPullOption2)
    COLUMN("GachaPullOption_3", GachaPullOption3)
    COLUMN("GachaPullOption_1_Discount", GachaPullOption1_Discount)
    COLUMN("GachaPullOption_2_Discount", GachaPullOption2_Discount)
    COLUMN("GachaPullOption_3_Discount", GachaPullOption3_Discount)
    COLUMN("MultiPull", m_multiPull)
    COLUMN("WeightsTable", m_weightTableID)
    COLUMN("GuaranteedDropWeightsTable", m_guaranteedTableID)
    COLUMN("GuaranteedRewards", m_guaranteedRewards)
    COLUMN("TopRewards", topRewards)
    COLUMN("Name", Name)
    COLUMN("Description", Description)
    COLUMN("DescriptionLarge", DescriptionLarge)
    COLUMN("BonusItemsDescription", BonusDescription)
    COLUMN("EventCarousel_ID", EventCarouselID)
    COLUMN("VipPromotionID", VipPromotionID)
    COLUMN("PanelPrefab", PanelPrefab)
    COLUMN("Priority", Priority)
    COLUMN("DetailArt", DetailArt)
    COLUMN("DetailHeadliner", DetailHeadliner)
    COLUMN("DetailDescription", DeailDescription)
    COLUMN("DetailTopBannerTexture", DetailTopBannerArt)
    COLUMN("LootTableDescription", LootTableDescription)
    COLUMN("SecondarySticker", SecondarySticker)
    COLUMN("LinkedRBEIDs", LinkedRBEIDs)
    COLUMN("StrapNames", StrapNames)
    COLUMN("StrapDescriptions", StrapDescriptions)
    COLUMN("StrapImages", StrapImages)

    StartTime = ReadOptionalUtcDate(record.Text("Start")).value_or(DateTime());
    EndTime = ReadOptionalUtcDate(record.Text("End")).value_or(DateTime());
    Currency = CurrencyDataManager::Instance().GetData(record.Text("Currency"));
    GachaArt = PictureOf(record.Text("GachaArt"));
    EventBackgroundTexture = PictureOf(record.Text("EventBackgroundTexture"));
    GachaBoxPrefab = "Props/GachaBox/" + record.Text("GachaBoxPrefab");
    GachaBoxIconTexture = "UI/Currency/" + record.Text("GachaBoxIcon");
    GachaAdvertisementPrefab = "UI/Advertisements/" + record.Text("GachaAdvertisementPrefab");
    HideTimer = EqualIgnoringCase(record.Text("HideTimer"), "true");
    HideTitle = EqualIgnoringCase(record.Text("HideTitle"), "true");
    m_featuredItems = SplitAndTrim(record.Text("FeaturedItem_IDs"), ';');
    BonusItemIDs = SplitAndTrim(record.Text("BonusItems"), ';');
    ReadDropRates(record);
}

void GachaEventData::ReadDropRates(const Record& record)
{
    m_defaultDropRate = ToolTipItem::ParseList(record.Text("DropRate"));
    const Value segments = record.Find("DropRateSegment");
    if (!segments.IsList()) return;
    for (const Value& segment : segments.List()) {
        const Record columns(segment);
        DropRateSegment& range = m_dropRateSegments.emplace_back();
        columns.Read("minLeague", range.minLeague);
        columns.Read("maxLeague", range.maxLeague);
        range.lines = ToolTipItem::ParseList(columns.Text("DropRate"));
    }
}

// ---- When

static double SecondsUntil(const DateTime& time) { return std::max(0.0, (time - TFUtils::ServerTimeUtc()).TotalSeconds()); }

double GachaEventData::GetSecondsUntilGachaStart() const { return SecondsUntil(StartTime); }
double GachaEventData::GetSecondsUntilGachaEnd() const { return SecondsUntil(EndTime); }

// ---- Prices

int GachaEventData::GetCost(int pullOption, float discount) const
{
    if (pullOption == 0 || !Currency) return -1;
    const int price = ToInt(double(pullOption) * Cost * Currency->AlternateCurrencyCost);
    return ToInt(double(price) - ToInt(float(price) * discount));
}

bool GachaEventData::IsEnoughCurrencyToPull() const
{
    if (!Currency) return false;
    const LKResourceData& resources = PlayerInfoScript::Resources();
    if (const Ptr<CurrencyData> alternate = Currency->AlternateCurrency()) {
        const int prices[] = {GetCost(GachaPullOption1, GachaPullOption1_Discount), GetCost(GachaPullOption2, GachaPullOption2_Discount),
            GetCost(GachaPullOption3, GachaPullOption3_Discount)};
        for (int price : prices)
            if (price >= 0 && resources.GetCurrencyAmount(alternate->ID) >= price) return true;
    }
    return resources.GetCurrencyAmount(Currency->ID) >= Cost;
}

int GachaEventData::PullsFor(int64_t owned) const
{
    constexpr int64_t kMost = 500;
    return Cost > 0 ? int(std::min(kMost, owned / Cost)) : 0;
}

// ---- What it gives

void GachaEventData::SetLeagueLevel(int level)
{
    if (m_leagueLevel == 1) m_leagueLevel = level;
}

void GachaEventData::FollowLeague(int level) { m_leagueLevel = level; }

Ptr<GachaWeightTable> GachaEventData::WeightTable()
{
    if (!m_weightTable) m_weightTable = GachaWeightDataManager::Instance().GetData(m_weightTableID);
    return m_weightTable;
}

Ptr<GachaWeightTable> GachaEventData::GuaranteedDropWeightTable() const
{
    return GachaWeightDataManager::Instance().GetData(m_guaranteedTableID);
}

List<Ptr<RewardEntry>> GachaEventData::GetPossibleRewards(int league)
{
    const Ptr<GachaWeightTable> table = WeightTable();
    return table ? table->AllPossibleRewards(league) : List<Ptr<RewardEntry>>();
}

bool GachaEventData::ContainsSkin(std::string_view skinID)
{
    return GetPossibleRewards(leagueLevel()).Any([&](const Ptr<RewardEntry>& reward) {
        const Ptr<SkinData>& skin = reward->ItemRewarded->Skin;
        return skin && skin->SkinID() == skinID;
    });
}

const List<ToolTipItem>& GachaEventData::GetDropRateByLeague(int league) const
{
    for (const DropRateSegment& segment : m_dropRateSegments)
        if (segment.minLeague <= league && league <= segment.maxLeague) return segment.lines;
    return m_defaultDropRate;
}

std::string GachaEventData::GetGuaranteedRewards_R54(int index) const
{
    return index >= 0 && index < m_guaranteedRewards.Count() ? m_guaranteedRewards[size_t(index)] : "";
}

bool GachaEventData::isGuaranteedGachaEvent() const
{
    return m_guaranteedRewards.Any([](const std::string& text) { return !text.empty(); });
}

Ptr<GachaFeaturedItem> GachaEventData::GetFeaturedItem(int index)
{
    if (index < 0 || index >= GetFeaturedItemCount()) return nullptr;
    // Beginners are shown the superstars of the tutorial, until the tables are loaded again.
    if (!TutorialController::IsFTUEComplete()) {
        constexpr const char* kFacts[] = {"ERA", "CLASS", "HP"}; // something else of each
        m_featuredItems.clear();
        for (std::string_view poster : GameConstants::TUTORIAL_POSTER_IDS)
            m_featuredItems.Add(Format("{0},MOVE:1,{1},TALENT", poster, kFacts[m_featuredItems.size() % std::size(kFacts)]));
    }
    return index < GetFeaturedItemCount() ? New<GachaFeaturedItem>(m_featuredItems[size_t(index)]) : nullptr;
}

// ---- Contests

bool GachaEventData::IsCssAvaiableInGacha(const CSSData_R44& contestSuperstar)
{
    return GetPossibleRewards(leagueLevel()).Any([&](const Ptr<RewardEntry>& reward) {
        if (const Ptr<WrestlerData> recruit = reward->GetRecruit()) return contestSuperstar.IsCSS(*recruit);
        const InventoryItem& item = *reward->ItemRewarded;
        return reward->IsShard() && item.Shard->ssGroup && contestSuperstar.IsCSS(item.Shard->ssGroup->ID);
    });
}

static void AddOnce(List<Ptr<RBEEventData>>& contests, const Ptr<RBEEventData>& contest)
{
    if (contest && !contests.Contains(contest)) contests.Add(contest);
}

List<Ptr<RBEEventData>> GachaEventData::GetLinkedRBEDataList() const
{
    List<Ptr<RBEEventData>> contests;
    for (const std::string& id : LinkedRBEIDs)
        if (const Ptr<RBEUser> progress = RBEManager::Instance()->GetRBEUser(id)) AddOnce(contests, progress->Event());
    return contests;
}

List<Ptr<RBEEventData>> GachaEventData::GetCSSRbeList()
{
    List<Ptr<RBEEventData>> contests = GetLinkedRBEDataList();
    for (const Ptr<RewardEntry>& reward : GetPossibleRewards(leagueLevel())) {
        if (!reward->IsSSPoster() && !reward->IsShard()) continue;
        for (const Ptr<RBEEventData>& contest : CSSManager_R44::GetRBEEventsForCSS(reward->ItemRewarded)) AddOnce(contests, contest);
    }
    return contests;
}

bool GachaEventStatus::IsShowBadge() const
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    return badges && badges->GetBadgeStateForGacha(BadgingSystemManager_R48::GetGachaKey(Event->ID, GachaBadgeType::GachaNew));
}
