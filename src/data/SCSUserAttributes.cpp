/*
 * Spreads a map of user attributes over the fields for the home screen, blueprints, offers and
 * advertisements. The constructor applies the copy cached by an earlier run; a later update from
 * the server replaces the values and saves a new copy. Offers end up in three parallel lists where
 * one index means one offer, and a change of their ids starts a request whose callback refreshes
 * the screens that exist. Advert placements are static, shared by all instances.
 */
#include "data/SCSUserAttributes.h"

#include "app/home/LiveEventAdvertisementTileScript.h"
#include "app/home/MainMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/preparation/PVESidebarController.h"
#include "core/EngineExtensions.h"
#include "core/TFUtils.h"
#include "core/ZQXCSUtils.h"
#include "data/GameConstants.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "store/OffersManager.h"
#include "store/StoreMain.h"

static constexpr const char* kFirstStepsKey = "SCS_FTUE_BLUEPRINT_ID";

// ---- The copy for the next start. Its signature tells when it was changed from outside.

static std::string CacheFile() { return Files::PersistentFolder() + "/LocalCached/SCSAttributes"; }
static std::string SignatureOf(const std::string& text) { return ToUpper(ZQXCSUtils::Md5Sum(text)); }

static Value LoadCached()
{
    std::string text;
    // A missing file or a signature that does not match counts as no attributes at all, so the
    // update falls back to its defaults.
    if (!Files::TryRead(CacheFile(), text) || SignatureOf(text) != Preferences::GetText(GameConstants::SC_DATA_SIGNATURE))
        return ValueMap();
    const Value attributes = Json::Parse(text);
    return attributes.IsMap() ? attributes : ValueMap();
}

static void SaveCached(const Value& attributes)
{
    Preferences::Delete("SCS_USER_ATTRIBUTES"); // where earlier versions kept them
    const std::string text = Json::Write(attributes);
    try {
        Files::Write(CacheFile(), text);
    } catch (const FileError& error) { // they hold for this run all the same
        // Returning here leaves the old signature in place, so that an older file which the failed
        // write did not touch still matches it.
        return LogWarning(error.what());
    }
    Preferences::SetText(GameConstants::SC_DATA_SIGNATURE, SignatureOf(text));
    TFUtils::SavePlayerPrefs();
}

// The signature stays behind, which does no harm: without the file LoadCached returns an empty
// map.
void SCSUserAttributes::ClearCached() { Files::Delete(CacheFile()); }

// ---- Reading

// "A, B,, A" is A and B; "None" is nothing.
static List<std::string> ReadList(std::string_view text)
{
    List<std::string> list;
    for (const std::string& piece : Split(text, ',')) {
        const std::string_view item = Trim(piece);
        if (!item.empty() && !EqualIgnoringCase(item, "None") && !list.Contains(item)) list.Add(std::string(item));
    }
    return list;
}

SCSUserAttributes::SCSUserAttributes() : m_firstStepsId(Preferences::GetText(kFirstStepsKey))
{
    // False keeps the cached copy from being written back and from fixing the first-steps id.
    // m_firstStepsId was read just before; the update stores the preference but does not change
    // this field.
    UpdateSCSUserAttributes(LoadCached(), false);
}

void SCSUserAttributes::UpdateSCSUserAttributes(const Value& attributes, bool fromServer)
{
    auto text = [&](std::string_view key, const char* otherwise) { return TFUtils::LoadString(attributes, key, otherwise); };
    const List<std::string> background = Split(text("HomeBackground", "None"), ',');
    HomeBackground = Trim(background[0]);
    // "Forest, 0" sets the background Forest with its lights off. Without a second piece the flag
    // keeps the value it had.
    if (background.size() > 1) EnableLightsOnHomeBackground = Trim(background[1]) != "0";
    VIPInitPoint = TFUtils::LoadInt(attributes, "VIP_Init_Point", 0);
    ProcessAdvertPlacements(text("AdvertPlacements", "None"));
    BlueprintID = text("BlueprintID", "Default");
    m_modularFTUEBlueprintID = text("ModularFTUEBlueprintID", "Default");
    ReactivationOfferID = text("Reactivation_Offer", "Default");

    List<std::string> offers = ReadList(text("OfferAll", "None"));
    // The field list names further attributes, each with its own list of offers. With "X, Y" the
    // offers under X and Y join those of OfferAll, without repeats.
    for (const std::string& field : ReadList(text("OfferVarsFieldList", "None")))
        EngineExtensions::UnionWith(offers, ReadList(text(field, "None")));
    if (fromServer) {
        SaveCached(attributes);
        // The first id from the server stays: while the key exists, later updates do not overwrite
        // it.
        if (!Preferences::Has(kFirstStepsKey)) Preferences::SetText(kFirstStepsKey, m_modularFTUEBlueprintID);
    }
    ReadOffers(offers);
    // Reset first, since the loop can only turn it on. The key alone decides, whatever its value.
    isShowHealthyFactionPopup = false;
    for (const auto& [key, value] : attributes.Map()) isShowHealthyFactionPopup |= ContainsIgnoringCase(key, "RBE_HFNP");
    OffersUpdated();
}

List<std::string> SCSUserAttributes::GetBlueprintVariantIds() const
{
    List<std::string> ids;
    for (const std::string& piece : Split(BlueprintID, ',')) ids.Add(std::string(Trim(piece)));
    for (const char* common : {"Default", "None", ""}) ids.Remove(common);       // one of each
    ids.RemoveIf([](const std::string& id) { return !Files::IsPlainName(id); }); // they become names of files
    return ids;
}

// The first id that passes the filter: "Default, A, B" gives A. Empty when none is left.
std::string SCSUserAttributes::GetBlueprintVariantId() const
{
    const List<std::string> ids = GetBlueprintVariantIds();
    return ids.empty() ? std::string() : ids[0];
}

// ---- Offers: "id:more|start|end"

void SCSUserAttributes::ReadOffers(const List<std::string>& offers)
{
    const List<std::string> before = std::exchange(OfferIDs, {});
    ResetOfferIDList();
    OfferStartDates.clear();
    OfferEndDates.clear();
    for (const std::string& offer : offers) {
        // "sale:7|S" gives the id "sale", the start S and no end. With two colons, as in "a:b:c",
        // the size is 3 and the whole piece is the id.
        const List<std::string> pieces = Split(offer, '|'), id = Split(pieces[0], ':');
        auto date = [&](size_t place) -> std::optional<DateTime> {
            DateTime time;
            if (place >= pieces.size() || !DateTime::TryParse(pieces[place], time)) return {};
            // Only a local time is converted; any other is taken as UTC.
            return time.GetZone() == Zone::Local ? time.ToUtc() : time.As(Zone::Utc);
        };
        // Each offer adds one entry to all three lists, even without dates. IsOfferActive relies
        // on this when it uses the index of an id for the dates.
        OfferIDs.Add(std::string(Trim(id.size() == 2 ? id[0] : pieces[0])));
        OfferStartDates.Add(date(1));
        OfferEndDates.Add(date(2));
    }
    // Only the ids and their order are compared, so new dates alone start no request.
    if (before != OfferIDs) UpdateOffers();
}

const std::unordered_set<std::string>& SCSUserAttributes::GetSCSOfferIDs()
{
    if (m_offerSet.empty() || m_offersInSet != OfferIDs.size()) {
        m_offerSet = {OfferIDs.begin(), OfferIDs.end()};
        m_offerSet.erase("");
        // This is the size of the list, not of the set: the ids A, A and "" make a set of one but
        // count as 3. Comparing with the set's own size would rebuild it on each call.
        m_offersInSet = OfferIDs.size();
    }
    return m_offerSet;
}

bool SCSUserAttributes::IsOfferActive(std::string_view offerId) const
{
    const int place = GetOfferIndex(offerId);
    if (place < 0) return false;
    const std::optional<DateTime>&start = OfferStartDates[size_t(place)], &end = OfferEndDates[size_t(place)];
    const DateTime now = TFUtils::ServerTimeUtc();
    // The start belongs to the period and the end does not. A missing date leaves its side open.
    return (!start || now >= *start) && (!end || now < *end);
}

void SCSUserAttributes::GetOfferTimes(
    const std::optional<DateTime>& start, const std::optional<DateTime>& end, int64_t& initial, int64_t& remaining)
{
    auto seconds = [](const DateTime& from, const DateTime& to) { return std::max<int64_t>(0, int64_t((to - from).TotalSeconds())); };
    // -1 stands for unknown: the whole length needs both dates, the rest only the end. An end 90
    // seconds ahead leaves 90, one that has passed leaves 0.
    initial = start && end ? seconds(*start, *end) : -1;
    remaining = end ? seconds(TFUtils::ServerTimeUtc(), *end) : -1;
}

void SCSUserAttributes::UpdateOffers()
{
    // The constructor can also lead here through the cached offers, so the manager need not exist
    // yet.
    if (!OffersManager::HasInstance()) return;
    OffersManager::Instance()->UpdateOffers(&GetOffersCallback);
    if (SpindleStartUpScene::HasInstance()) SpindleStartUpScene::Instance()->ShouldForceUpdateOffers = false;
}

void SCSUserAttributes::GetOffersCallback(bool success, const Value&)
{
    // A failed request leaves the screens as they are. After a success each screen is checked for
    // first, as the scene may have changed since the request.
    if (!success) return;
    if (SceneFlowManager::InFrontEnd()) {
        if (MainMenuController::HasInstance()) MainMenuController::Instance()->UpdateOffers();
        if (StoreMain::HasInstance() && StoreMain::IsShown()) StoreMain::Instance()->RefreshTab(/*keepOfferScrollerPos=*/true);
    }
    if (PVESidebarController::HasInstance()) PVESidebarController::Instance()->ResetLinkData();
    if (SceneFlowManager::InBattleScene()) LiveEventAdvertisementTileScript::GetLimitedTimeEventList();
}

// ---- Advertisements

static Map<LKAdsPlacementType, LKAdsPlacementInfo> s_placements;

void SCSUserAttributes::ProcessAdvertPlacements(std::string_view list)
{
    // Cleared first, so a placement that the new list lacks is no longer active. If a type comes
    // twice, the later entry wins.
    s_placements.clear();
    for (const std::string& entry : ReadList(list)) {
        LKAdsPlacementInfo limits;
        const LKAdsPlacementType type = limits.parse(entry);
        if (type != LKAdsPlacementType::Invalid) s_placements.Set(type, limits);
    }
}

bool SCSUserAttributes::IsAdvertPlacementActive(LKAdsPlacementType placement)
{
    const LKAdsPlacementInfo* limits = s_placements.Find(placement);
    if (!limits) return false;
    LKPlayerData& player = PlayerInfoScript::Player();
    // Must run before the counts are read, because it may reset today's.
    player.CheckResetAdvertCountToday();
    return limits->isAllowed(player.AdvertCountToday, player.AdvertCountLifetime);
}
