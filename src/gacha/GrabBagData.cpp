/*
 * Reads the table of grab bags and answers questions about a row: its price, dates, pull counts,
 * rarities and drop rates. Most columns are converted at once, but the texts of rarities and drop
 * rates wait until they are first asked for. Reading a row also enters its id in its offer
 * section.
 */
#include "gacha/GrabBagData.h"

#include "core/TFUtils.h"
#include "data/RarityTierData.h"
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "gacha/GrabBagManager.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "store/offers/OfferDisplayData.h"
#include "store/offers/OfferSectionData.h"

static std::optional<DateTime> ReadDate(const Record& record, std::string_view column)
{
    // No date at all is different from a date that is not set: IsExpire takes the first as no
    // limit, while IsCurrent looks for the second.
    const std::string text = record.Text(column);
    if (text.empty()) return std::nullopt;
    return TFUtils::ParseDateTime(text, "%M/%d/yyyy %h:%m tt");
}

static std::string ReadTexture(const Record& record, std::string_view column)
{
    const std::string name = record.Text(column);
    return name.empty() ? name : "UI/GrabBags/" + name;
}

BATCH_TABLE(46, GrabBagDataManager, "db_GrabBags.json", TableFormat::Csv)
COLUMNS(GrabBagData)
{
    COLUMN("BagID", ID)
    COLUMN("DisplayName", DisplayName)
    COLUMN("Description", Description)
    COLUMN("DescriptionStore", DescriptionStore)
    COLUMN("EventCarousel_ID", EventCarouselID)
    COLUMN("VipPromotionID", VipPromotionID)
    StartTime = ReadDate(record, "Start");
    EndTime = ReadDate(record, "End");
    ReadCost(record.Text("BagCost"));
    COLUMN("BagStock", Stock)
    COLUMN("Priority", Priority)
    BagTexture = ReadTexture(record, "BagTexture");
    BagTextureOpen = ReadTexture(record, "BagTextureOpen");
    BagTextureStore = ReadTexture(record, "BagTextureStore");
    BackgroundTexture = ReadTexture(record, "BackgroundTexture");
    ReadPullCounts(record);
    ShowInStore = EqualIgnoringCase(record.Text("ShowInStore"), "true");
    // Empty cells are skipped, so an index does not give the column: with only BagPool_1 and
    // BagPool_3 filled, the latter is at index 1.
    for (int column = 1; column <= MAX_BAG_POOL; column++)
        if (std::string pool = record.Text("BagPool_" + std::to_string(column)); !pool.empty()) BagPoolIDs.Add(std::move(pool));
    COLUMN("DropRate", m_dropRateText)
    COLUMN("Rarity", m_rarityText)
    COLUMN("OfferSectionID", OfferSectionId)
    COLUMN("CombinationType", m_combination)
    COLUMN("OfferDisplayID", OfferDisplayId)
    COLUMN("DiscountPercentage", DiscountPercentage)
    COLUMN("OfferWeight", OfferWeight)

    if (OfferSectionId.empty()) return;
    // The section has to be in its table by now, as nothing here adds the bag to it later.
    if (const Ptr<OfferSectionData> section = OfferSectionDataManager::Instance().GetData(OfferSectionId))
        section->PurchaseableBagIDs.Add(ID);
}

// "HardCurrency:30". Without a readable amount it costs 1: a typing error must not make a bag free.
void GrabBagData::ReadCost(const std::string& text)
{
    const List<std::string> parts = Split(text, ':');
    m_currencyID = parts[0];
    // "HardCurrency" alone costs 1, but "HardCurrency:0" is readable and stays at 0.
    if (parts.size() < 2 || !TryParseNumber(parts[1], m_cost)) m_cost = 1;
}

void GrabBagData::ReadPullCounts(const Record& record)
{
    COLUMN("PullCount_1", PullCount_1)
    PullCountMin = PullCountMax = PullCount_1;
    for (int column = 2; column <= MAX_PULL_COUNT; column++) {
        int count = 0;
        COLUMN("PullCount_" + std::to_string(column), count)
        if (count <= 0) continue;
        // A minimum below 1 gives way to the first positive count. Columns of 0, 10 and 5 move it
        // from 0 to 10 and then to 5, while the maximum ends at 10.
        if (count < PullCountMin || PullCountMin < 1) PullCountMin = count;
        PullCountMax = std::max(PullCountMax, count);
    }
}

Ptr<CurrencyData> GrabBagData::Curency() const { return CurrencyDataManager::Instance().GetData(m_currencyID); }

CombinationType GrabBagData::CombinType() const
{
    // A number is taken as the enum's value and other text as its name; what is neither counts as
    // Banner.
    if (int number; TryParseNumber(m_combination, number)) return CombinationType(number);
    return Parse<CombinationType>(m_combination).value_or(CombinationType::Banner);
}

Ptr<OfferDisplayData> GrabBagData::StoreOfferDisplayData() const
{
    return OfferDisplayId.empty() ? nullptr : OfferDisplayDataManager::Instance().GetData(OfferDisplayId);
}

// "tier:unused:reward,reward;tier:..."
const List<GrabBagRarity>& GrabBagData::Rarities() const
{
    // The exchange leaves an empty text behind, so later calls add nothing and return the same
    // list. An entry "gold:x:A,B" gives the tier "gold" two rewards, and its middle part is
    // ignored.
    for (const std::string& entry : Split(std::exchange(m_rarityText, {}), ';')) {
        const List<std::string> parts = Split(entry, ':');
        if (parts.size() < 3) continue;
        GrabBagRarity rarity{RarityTierDataManager::Instance().GetData(parts[0]), {}};
        for (const std::string& reward : Split(parts[2], ',')) rarity.RewardEntries.Add(New<RewardEntry>(reward));
        m_rarities.Add(std::move(rarity));
    }
    return m_rarities;
}

const List<ToolTipItem>& GrabBagData::GetDropRateByLeague(int) const
{
    // Parsed once, at the first call. The league has no influence, so each one gets the same list.
    if (!m_dropRateText.empty()) m_dropRates = ToolTipItem::ParseList(std::exchange(m_dropRateText, {}));
    return m_dropRates;
}

bool GrabBagData::IsExpire() const
{
    const DateTime now = TFUtils::ServerTimeUtc();
    // True before the start as well as after the end. Both limits belong to the running time, and
    // a missing one does not restrict it.
    return (StartTime && now < *StartTime) || (EndTime && now > *EndTime);
}

bool GrabBagData::IsActive() const
{
    const Ref<GrabBagManager>& bags = GrabBagManager::Instance();
    // The dates alone are not enough: the manager must exist and list the bag as purchasable.
    return bags && bags->purchaseableGrabBags.Contains(ID) && !IsExpire();
}

bool GrabBagData::IsCurrent() const
{
    // Two dates that are present but not set mark a bag that is always current.
    const bool isAlways = StartTime && EndTime && !StartTime->IsSet() && !EndTime->IsSet();
    return isAlways || !IsExpire();
}

void GrabBagDataManager::ReadRecord(const Record& record)
{
    // A FormatError costs only its own row, which is logged and left out, and does not reach the
    // caller.
    try {
        DataManager::ReadRecord(record);
    } catch (const FormatError& error) {
        LogWarning("The grab bag '" + record.Text("BagID") + "' is left out: " + error.what());
    }
}

Ptr<GrabBagData> GrabBagDataManager::GetGrabBagDataByCurrency(std::string_view currencyID)
{
    return Find([&](const GrabBagData& row) { return row.IsPaidWith(currencyID); });
}

Ptr<GrabBagData> GrabBagDataManager::CreateScheduleGrabbagDataByCurrency(std::string_view currencyID, std::optional<DateTime> endTime)
{
    const Ptr<GrabBagData> row = GetGrabBagDataByCurrency(currencyID);
    // Nothing is copied here: the new end is written into the row that was found. Without an
    // endTime the row keeps its own.
    if (row && endTime) row->EndTime = endTime;
    return row;
}
