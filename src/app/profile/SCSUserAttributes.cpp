#include "app/profile/SCSUserAttributes.h"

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
#include "data/Cells.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "store/offers/OffersManager.h"
#include "store/screen/StoreMain.h"
#include "ui/stack/UIManager.h"

static constexpr const char* kNone = "None"; // how the server writes an empty list

static Map<LKAdsPlacementType, LKAdsPlacementInfo> s_activeAdvertPlacements;

// ---- Reading the attributes

// "A, B,, A" is A and B.
static List<std::string> ReadList(std::string_view text)
{
    List<std::string> list;
    if (text == kNone) return list;
    for (const std::string& item : SplitAndTrim(text, ','))
        if (!list.Contains(item)) list.Add(item);
    return list;
}

static List<std::string> ReadList(const Value& attributes, std::string_view key)
{
    return ReadList(TFUtils::LoadString(attributes, key, kNone));
}

// The offers for all players, then those under the keys that "OfferVarsFieldList" names.
static List<std::string> MergeOffers(const Value& attributes)
{
    List<std::string> offers = ReadList(attributes, "OfferAll");
    for (const std::string& key : ReadList(attributes, "OfferVarsFieldList")) {
        List<std::string> more = ReadList(attributes, key);
        more.Remove(kNone);
        EngineExtensions::UnionWith(offers, more);
    }
    return offers;
}

// Of a placement that is named twice, the later limits apply.
static void ReadAdvertPlacements(std::string_view list)
{
    s_activeAdvertPlacements.clear();
    for (const std::string& entry : ReadList(list)) {
        LKAdsPlacementInfo limits;
        const LKAdsPlacementType type = limits.parse(entry);
        if (type != LKAdsPlacementType::Invalid) s_activeAdvertPlacements.Set(type, limits);
    }
}

static bool HasKeyContaining(const Value& attributes, std::string_view part)
{
    for (const auto& [key, value] : attributes.Map())
        if (ContainsIgnoringCase(key, part)) return true;
    return false;
}

// The first attributes come before the tables.
static std::string ReactivationKey()
{
    const std::string& key = MiscParams::Instance().SCSReactivationKey;
    return key.empty() ? "ReactivationReward" : key;
}

SCSUserAttributes::SCSUserAttributes() : m_firstStepsId(Preferences::GetText(SCS_FTUE_BP_ID))
{
    UpdateSCSUserAttributes(LoadDictFromLocal(), false);
}

void SCSUserAttributes::UpdateSCSUserAttributes(const Value& attributes, bool fromServer)
{
    ResetOfferIDList();
    const List<std::string> background = Split(TFUtils::LoadString(attributes, "HomeBackground", kNone), ',');
    HomeBackground = Trim(background[0]);
    if (background.size() > 1) EnableLightsOnHomeBackground = Trim(background[1]) != "0";
    VIPInitPoint = TFUtils::LoadInt(attributes, "VIP_Init_Point", 0);
    AdvertPlacementsStr = TFUtils::LoadString(attributes, "AdvertPlacements", kNone);
    ReadAdvertPlacements(AdvertPlacementsStr);
    BlueprintID = TFUtils::LoadString(attributes, "BlueprintID", "Default");
    m_modularFTUEBlueprintID = TFUtils::LoadString(attributes, "ModularFTUEBlueprintID", ModularFTUEBlueprintID_Default);
    const List<std::string> offers = MergeOffers(attributes);
    ReactivationOfferID = TFUtils::LoadString(attributes, "Reactivation_Offer", "Default");

    if (fromServer) {
        isShowReactivation = TFUtils::LoadInt(attributes, ReactivationKey(), 0) != 0; // a kept one may have been answered since
        SaveDictToLocal(attributes);
        if (!Preferences::Has(SCS_FTUE_BP_ID)) Preferences::SetText(SCS_FTUE_BP_ID, m_modularFTUEBlueprintID);
    }
    ReadOffers(offers);
    OffersUpdated();
    isShowHealthyFactionPopup = HasKeyContaining(attributes, HEALTHY_FACTION_POPUP_SEGMENT_PREFIX);
}

// ---- Tables

List<std::string> SCSUserAttributes::GetBlueprintVariantIds() const
{
    List<std::string> ids;
    for (const std::string& piece : Split(BlueprintID, ',')) ids.Add(std::string(Trim(piece)));
    for (const char* common : {"Default", "None", ""}) ids.Remove(common);       // one of each
    ids.RemoveIf([](const std::string& id) { return !Files::IsPlainName(id); }); // an id becomes part of a file name
    return ids;
}

std::string SCSUserAttributes::GetBlueprintVariantId() const
{
    const List<std::string> ids = GetBlueprintVariantIds();
    return ids.empty() ? std::string() : ids[0];
}

// ---- Offers and advertisements

// An offer is written "id:suffix|start|end"; all but the id may be missing.
void SCSUserAttributes::ReadOffers(const List<std::string>& offers)
{
    const List<std::string> before = std::exchange(OfferIDs, {});
    OfferStartDates.clear();
    OfferEndDates.clear();
    for (const std::string& offer : offers) {
        List<std::string> pieces = Split(offer, '|');
        pieces.resize(3);
        const List<std::string> idAndSuffix = Split(pieces[0], ':');
        OfferIDs.Add(std::string(Trim(idAndSuffix.size() == 2 ? idAndSuffix[0] : pieces[0])));
        OfferStartDates.Add(ReadUtcDate(pieces[1]));
        OfferEndDates.Add(ReadUtcDate(pieces[2]));
    }
    if (before != OfferIDs) UpdateOffers();
}

const std::unordered_set<std::string>& SCSUserAttributes::GetSCSOfferIDs()
{
    if (m_offerSet.empty() || m_offersInSet != OfferIDs.size()) {
        m_offerSet = {OfferIDs.begin(), OfferIDs.end()};
        m_offerSet.erase("");
        m_offersInSet = OfferIDs.size();
    }
    return m_offerSet;
}

bool SCSUserAttributes::IsOfferActive(std::string_view offerId) const
{
    const int place = GetOfferIndex(offerId);
    if (place < 0) return false;
    const std::optional<DateTime>& start = OfferStartDates[size_t(place)];
    const std::optional<DateTime>& end = OfferEndDates[size_t(place)];
    const DateTime now = TFUtils::ServerTimeUtc();
    return (!start || now >= *start) && (!end || now < *end);
}

void SCSUserAttributes::GetOfferTimes(
    const std::optional<DateTime>& start, const std::optional<DateTime>& end, int64_t& initial, int64_t& remaining)
{
    auto seconds = [](const DateTime& from, const DateTime& to) { return std::max<int64_t>(0, int64_t((to - from).TotalSeconds())); };
    initial = start && end ? seconds(*start, *end) : -1;
    remaining = end ? seconds(TFUtils::ServerTimeUtc(), *end) : -1;
}

void SCSUserAttributes::UpdateOffers()
{
    // They stay due until then, and start-up asks again.
    if (!OffersManager::Instance() || !SpindleStartUpScene::HasAll(SpindleStartUpScene::LoadingState::LoginDone)) return;
    OffersManager::Instance()->UpdateOffers(&GetOffersCallback);
    if (SpindleStartUpScene::HasInstance()) SpindleStartUpScene::Instance()->ShouldForceUpdateOffers = false;
}

void SCSUserAttributes::GetOffersCallback(bool success, const Value&)
{
    if (!success) return;
    if (SceneFlowManager::InFrontEnd()) {
        if (MainMenuController::HasInstance()) MainMenuController::Instance()->UpdateOffers();
        if (StoreMain::HasInstance() && StoreMain::IsShown()) StoreMain::Instance()->RefreshTab(/*keepOfferScrollerPos=*/true);
    }
    if (const Ref<PVESidebarController> sidebar =
            UIManager::Instance() ? UIManager::Instance()->TryGetScreen<PVESidebarController>() : nullptr)
        sidebar->ResetLinkData();
    if (SceneFlowManager::InBattleScene()) LiveEventAdvertisementTileScript::GetLimitedTimeEventList();
}

bool SCSUserAttributes::IsAdvertPlacementActive(LKAdsPlacementType placement)
{
    const LKAdsPlacementInfo* limits = s_activeAdvertPlacements.Find(placement);
    if (!limits) return false;
    LKPlayerData& player = PlayerInfoScript::Player();
    player.CheckResetAdvertCountToday();
    return limits->isAllowed(player.AdvertCountToday, player.AdvertCountLifetime);
}

// ---- The file for the next start

static std::string CacheFile() { return Files::PersistentFolder() + "/LocalCached/SCSAttributes"; }

Value SCSUserAttributes::LoadDictFromLocal()
{
    std::string text;
    if (!Files::TryRead(CacheFile(), text) || GenerateMD5Hash(text) != LocalDataSignature()) return ValueMap();
    const Value attributes = Json::Parse(text);
    return attributes.IsMap() ? attributes : ValueMap();
}

void SCSUserAttributes::SaveDictToLocal(const Value& attributes)
{
    Preferences::Delete(SCS_USER_ATTRIBUTES_KEY);
    const std::string text = Json::Write(attributes);
    try {
        Files::Write(CacheFile(), text);
        SetLocalDataSignature(GenerateMD5Hash(text));
    } catch (const FileError& error) {
        LogWarning(error.what()); // the attributes still apply to this run
    }
}

void SCSUserAttributes::ClearCached() { Files::Delete(CacheFile()); }

std::string SCSUserAttributes::LocalDataSignature() { return Preferences::GetText(GameConstants::SC_DATA_SIGNATURE); }

void SCSUserAttributes::SetLocalDataSignature(std::string_view signature)
{
    Preferences::SetText(GameConstants::SC_DATA_SIGNATURE, signature);
    TFUtils::SavePlayerPrefs();
}

std::string SCSUserAttributes::GenerateMD5Hash(std::string_view bytes) { return ToUpper(ZQXCSUtils::Md5Sum(bytes)); }
