#include "store/offers/SidebarLinkData.h"
#include "analytics/LKAdsManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSUserAttributes.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/Cells.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/core/Uri.h"
#include "store/offers/OffersDataManager.h"
#include "store/StoreRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerLinksData.h"
#include "tutorial/TutorialController.h"

#include <climits>

// ---- Reading

// "larkspur://dat.action.offer/Starter" names the offer "Starter".
static std::string OfferIdOf(const std::string& address)
{
    const std::optional<Uri> uri = Uri::Parse(address);
    if (!uri) throw FormatError("\"" + address + "\" is no address");
    const List<std::string> segments = Split(uri->path, '/');
    return uri->host == "dat.action.offer" && segments.size() > 1 ? segments[1] : "";
}

BATCH_TABLE(53, SidebarLinkDataManager, "db_SidebarLinks.json", TableFormat::OldJson)
COLUMNS(SidebarLinkData)
{
    COLUMN("ID", ID)
    COLUMN("IconTexture", IconTexture)
    COLUMN("IconTexture", R42IconTexture)
    COLUMN("LinkUri", LinkUri)
    COLUMN("Text", m_text)
    COLUMN("ShowTimer", ShowTimer)
    COLUMN("Duration", Duration)
    COLUMN("ExtraValue", ExtraValue)
    COLUMN("LoadItem", LoadItem)
    COLUMN("Priority", Priority)
    COLUMN("TypeOfLayout", TypeOfLayout)
    COLUMN("Desc", m_desc)
    COLUMN("VFX", VFX)
    COLUMN("Cooldown", Cooldown)
    COLUMN("PriorityItem", PriorityItem)

    Duration = std::max(Duration, 0);
    Type = Parse(record.Text("Type"), SidebarLinkType::None, EnumText::AnyCase);
    Schedules = Schedule::ReadValid(record.Find("Schedules"));
    if (!LinkUri.empty()) OfferId = OfferIdOf(GetUri());
    if (record.Has("Locations")) {
        List<std::string> names;
        COLUMN("Locations", names)
        ReadLocations(names);
    }
    ReadRequirements(record.Find("Requirements"));
}

void SidebarLinkData::ReadLocations(const List<std::string>& names)
{
    OfferLocationConditions = 0;
    for (const std::string& name : SplitAndTrim(JoinTexts(names, ","), ',')) { // one element may hold several
        if (const std::optional<SidebarLinkLocation> location = Parse<SidebarLinkLocation>(name)) OfferLocationConditions |= int(*location);
        else ReportBadCondition(name, "one of OfferLocationTypeEnum");
    }
}

void SidebarLinkData::ReadRequirements(const Value& byLocation)
{
    if (!byLocation.IsMap()) return;
    for (const auto& [location, clauses] : byLocation.Map()) {
        if (location.empty() || !clauses.IsText()) continue;
        if (!Parse<SidebarLinkLocation>(location))
            LogWarning(Format("SBL ID[{0}]   Location Condition [{1}] is not Valid!!", ID, location));
        Requirements& requirements = m_requirements.Make(location);
        for (const std::string& clause : Split(clauses.Text(), ',')) ReadClause(clause, requirements);
    }
}

// "Talent:100-500", "SS_GROUP_ID:101|102" or "Class:Color_Red|Color_Blue"
void SidebarLinkData::ReadClause(std::string_view clause, Requirements& requirements) const
{
    const List<std::string> parts = Split(clause, ':');
    if (parts.size() < 2 || parts[0] == "Location") return;
    const std::string& name = parts[0];

    if (name == "Talent") {
        const List<std::string> bounds = Split(parts[1], '-');
        int from = 0, to = 0;
        if (bounds.size() >= 2 && TryParseNumber(bounds[0], from) && TryParseNumber(bounds[1], to)) requirements.talent = {from, to};
    } else if (name == "SS_GROUP_ID") {
        for (const std::string& id : SplitAndTrim(parts[1], '|')) {
            // The row's id is the short one that superstars name, also when the table gives the long one.
            if (const Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetData(id))
                requirements.superstarGroups.emplace_back(group->ID);
            else ReportBadCondition(id, "Superstar ID");
        }
    } else {
        for (const std::string& id : SplitAndTrim(parts[1], '|')) {
            if (EraAndStableDataManager::Instance().GetData(id)) requirements.eraAndStableGroups.Make(name).Add(id);
            else ReportBadCondition(id, "one of era/stable id");
        }
    }
}

void SidebarLinkData::ReportBadCondition(std::string_view value, std::string_view expected) const
{
    LogWarning(
        Format("SBL ID[{0}]   Condition information is not Valid!! [{1}]. This condition need to be matched to {2}.", ID, value, expected));
}

std::string SidebarLinkData::Text() const { return ZQXLocalization::Get(m_text); }
std::string SidebarLinkData::Desc() const { return ZQXLocalization::Get(m_desc); }

// ---- Its offer

Ptr<OffersData> SidebarLinkData::GetOffer() const { return HasOfferId() ? OffersDataManager::Instance().GetData(OfferId) : nullptr; }

bool SidebarLinkData::IsMagnetOffer() const
{
    const Ptr<OffersData> offer = GetOfferOfOfferLink();
    return offer && offer->MagnetOffer;
}

bool SidebarLinkData::IsMagnetOfferActive() const
{
    const Ptr<OffersData> offer = GetOfferOfOfferLink();
    return offer && offer->IsActive();
}

// ---- When

bool SidebarLinkData::IsActive(OptionalTime time)
{
    if (IsMagnetOffer()) return IsMagnetOfferActive();
    const DateTime now = time.value_or(TFUtils::ServerTimeUtc());
    return std::ranges::any_of(Schedules, [&](Schedule& schedule) { return schedule.isActive(now); });
}

SidebarLinkData::OptionalTime SidebarLinkData::GetActiveStart(OptionalTime time)
{
    const DateTime now = time.value_or(TFUtils::ServerTimeUtc());
    if (const Ptr<OffersData> offer = GetOffer(); offer && offer->MagnetOffer && offer->OfferInteractedDate) {
        const bool isOver = now > offer->OfferInteractedDate->AddMinutes(offer->DurationInMin);
        return isOver ? std::nullopt : offer->OfferInteractedDate;
    }
    OptionalTime earliest;
    for (Schedule& schedule : Schedules)
        if (schedule.isActive(now) && (!earliest || schedule.start < *earliest)) earliest = schedule.start;
    return earliest;
}

SidebarLinkData::OptionalTime SidebarLinkData::GetActiveEnd(OptionalTime time)
{
    if (const Ptr<OffersData> offer = GetOfferOfOfferLink()) return offer->GetExpirationTime();
    const DateTime now = time.value_or(TFUtils::ServerTimeUtc());
    OptionalTime latest;
    for (Schedule& schedule : Schedules)
        if (schedule.isActive(now) && (!latest || schedule.end > *latest)) latest = schedule.end;
    return latest;
}

void SidebarLinkData::StartCooldown() const
{
    PlayerInfoScript::Player().CoolDownOffers.Set(ID, uint32_t(TFUtils::EpochTime() + Cooldown * 60));
    Multiplayer::AddOfferCoolDown(ID, Cooldown)->Execute();
}

int64_t SidebarLinkData::GetSecondsLeft()
{
    const DateTime now = TFUtils::ServerTimeUtc();
    const OptionalTime end = GetActiveEnd(now);
    return end && *end > now ? int64_t((*end - now).TotalSeconds()) : 0;
}

// ---- Where, and for whom

static bool Includes(SidebarLinkLocation locations, SidebarLinkLocation one) { return (int(locations) & int(one)) != 0; }

bool SidebarLinkData::SupportsLocation(SidebarLinkLocation location) const
{
    // On these two screens the player's segment decides about videos.
    if (Type == SidebarLinkType::RewardedVideo) {
        if (Includes(location, SidebarLinkLocation::Home)) return SCSUserAttributes::IsAdvertPlacementActive(LKAdsPlacementType::Home);
        if (Includes(location, SidebarLinkLocation::Map)) return SCSUserAttributes::IsAdvertPlacementActive(LKAdsPlacementType::Map);
    }
    return Includes(SidebarLinkLocation(OfferLocationConditions), location);
}

// The groups of a superstar that a clause of this name is about; none for a name that means nothing.
static std::optional<List<Ptr<EraAndStableData>>> GroupsOf(const WrestlerItem& superstar, std::string_view clause)
{
    using Groups = List<Ptr<EraAndStableData>>;
    if (clause == "Era") return WrestlerLinksDataManager::Instance().GetSSLinkList(superstar.Form->GroupID());
    if (clause == "Class") return Groups{superstar.GetClassData()};
    if (clause == "Rarity") return Groups{superstar.GetRarityData()};
    if (clause == "Tier") return Groups{superstar.GetTierData()};
    return std::nullopt;
}

bool SidebarLinkData::FulfillsOfferRequirements(const WrestlerItem& superstar, SidebarLinkLocation location) const
{
    const Requirements* required = m_requirements.Find(NameOf(location));
    if (!required) return true;
    if (!required->superstarGroups.empty() && !required->superstarGroups.Contains(superstar.Form->GroupID())) return false;
    for (const auto& [clause, ids] : required->eraAndStableGroups) {
        const auto groups = GroupsOf(superstar, clause);
        if (groups && !groups->Any([&](const Ptr<EraAndStableData>& group) { return group && ids.Contains(group->ID); })) return false;
    }
    if (!required->talent) return true;
    const auto [from, to] = *required->talent;
    return from <= superstar.Talent() && superstar.Talent() <= to;
}

// ---- The links of a screen

namespace {

struct LinkDate {
    Ptr<SidebarLinkData> data;
    DateTime date; // since when it runs
};

bool IsOfType(const SidebarLinkData& link, SidebarLinkType type)
{
    if (type == SidebarLinkType::NonOffer) return link.Type != SidebarLinkType::Offer;
    return type == SidebarLinkType::All || link.Type == type;
}

// When no video can be expected, one is loaded for the next time.
bool ExpectVideo(SidebarLinkLocation location)
{
    LKAdsManager& ads = *LKAdsManager::Instance();
    if (ads.isVideoExpectedToLoad()) return true;
    ads.LoadRewardedVideo(location == SidebarLinkLocation::Home ? LKAdsPlacementType::Home : LKAdsPlacementType::Map, "ads_init");
    return false;
}

bool LeadsToMissingOffer(const SidebarLinkData& link)
{
    const Ptr<OffersData> offer = link.GetOffer();
    return link.HasOfferId() && !(offer && offer->IsFullyActive());
}

// Videos stand together at one end; otherwise the older link comes first.
bool ComesFirst(const LinkDate& a, const LinkDate& b)
{
    const bool isVideoA = a.data->Type == SidebarLinkType::RewardedVideo;
    const bool isVideoB = b.data->Type == SidebarLinkType::RewardedVideo;
    if (isVideoA != isVideoB) return isVideoA == MiscParams::Instance().SidebarLinksAdsPreferred;
    return a.date < b.date;
}

int OfferPriority(const LinkDate& link)
{
    const Ptr<OffersData> offer = link.data->GetOffer();
    return offer ? offer->OriginPriority : INT_MAX;
}

} // namespace

List<Ptr<SidebarLinkData>> SidebarLinkDataManager::GetActiveLinks(SidebarLinkLocation location, SidebarLinkType type)
{
    if (!TutorialController::IsFTUEComplete()) return {};
    const DateTime now = TFUtils::ServerTimeUtc();
    List<LinkDate> active;
    for (const Ptr<SidebarLinkData>& link : GetDatabase()) {
        if (!IsOfType(*link, type) || !link->SupportsLocation(location)) continue;
        if (link->Type == SidebarLinkType::RewardedVideo && !ExpectVideo(location)) continue;
        const std::optional<DateTime> start = link->GetActiveStart(now);
        if (start && !LeadsToMissingOffer(*link)) active.Add({link, *start});
    }

    StableSort(active, ComesFirst);
    if (type == SidebarLinkType::Offer)
        StableSort(active, [](const LinkDate& a, const LinkDate& b) { return OfferPriority(a) < OfferPriority(b); });

    List<Ptr<SidebarLinkData>> links;
    for (const LinkDate& link : active) links.Add(link.data);
    return links;
}

List<Ptr<SidebarLinkData>> SidebarLinkDataManager::GetSidebarLinkDatas(std::string_view offerId)
{
    List<Ptr<SidebarLinkData>> links;
    for (const Ptr<SidebarLinkData>& link : GetDatabase())
        if (link->Type == SidebarLinkType::Offer && link->OfferId == offerId && link->GetActiveStart()) links.Add(link);
    return links;
}
