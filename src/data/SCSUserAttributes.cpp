#include "data/SCSUserAttributes.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "core/ZQXCSUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "net/events/ClientEvents.h"
#include "net/requests/SegmentRequests.h"
#include "store/OffersManager.h"
#include "superstars/WrestlerData.h"
#include "superstars/WrestlerItem.h"
#include "tutorial/TutorialController.h"

// ---- The copy for the next start. Its signature tells when it was changed from outside.

static constexpr const char *kSignature = "SC_Data_Signature", *kFirstSteps = "SCS_FTUE_BLUEPRINT_ID";
static std::string CacheFile() { return Files::PersistentFolder() + "/LocalCached/SCSAttributes"; }

static Value LoadCached()
{
    std::string text;
    if (!Files::TryRead(CacheFile(), text) || ToUpper(ZQXCSUtils::Md5Sum(text)) != Preferences::GetText(kSignature)) return ValueMap();
    const Value attributes = Json::Parse(text);
    return attributes.IsMap() ? attributes : ValueMap();
}
static void SaveCached(const Value& attributes)
{
    const std::string text = Json::Write(attributes);
    Files::Write(CacheFile(), text);
    Preferences::SetText(kSignature, ToUpper(ZQXCSUtils::Md5Sum(text)));
    TFUtils::SavePlayerPrefs();
}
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

SCSUserAttributes::SCSUserAttributes() : m_firstStepsId(Preferences::GetText(kFirstSteps)) { UpdateSCSUserAttributes(LoadCached(), false); }

void SCSUserAttributes::UpdateSCSUserAttributes(const Value& attributes, bool fromServer)
{
    auto text = [&](std::string_view key, const char* otherwise) { return TFUtils::LoadString(attributes, key, otherwise); };
    const List<std::string> background = Split(text("HomeBackground", "None"), ',');
    HomeBackground = Trim(background[0]);
    if (background.size() > 1) EnableLightsOnHomeBackground = Trim(background[1]) != "0";
    VIPInitPoint = TFUtils::LoadInt(attributes, "VIP_Init_Point", 0);
    ReadPlacements(text("AdvertPlacements", "None"));
    m_blueprintID = text("BlueprintID", "Default");
    m_modularFTUEBlueprintID = text("ModularFTUEBlueprintID", "Default");
    ReactivationOfferID = text("Reactivation_Offer", "Default");

    List<std::string> offers = ReadList(text("OfferAll", "None"));
    for (const std::string& field : ReadList(text("OfferVarsFieldList", "None")))
        for (const std::string& offer : ReadList(text(field, "None")))
            if (!offers.Contains(offer)) offers.Add(offer);
    if (fromServer) {
        SaveCached(attributes);
        if (!Preferences::Has(kFirstSteps)) Preferences::SetText(kFirstSteps, m_modularFTUEBlueprintID);
    }
    ReadOffers(offers);
    isShowHealthyFactionPopup = false;
    for (const auto& [key, value] : attributes.Map()) isShowHealthyFactionPopup |= ContainsIgnoringCase(key, "RBE_HFNP");
    OffersUpdated();
}

List<std::string> SCSUserAttributes::GetBlueprintVariantIds() const
{
    List<std::string> ids;
    for (const std::string& piece : Split(m_blueprintID, ',')) ids.Add(std::string(Trim(piece)));
    for (const char* common : {"Default", "None", ""}) ids.Remove(common); // one of each
    return ids;
}
std::string SCSUserAttributes::GetBlueprintVariantId() const
{
    const List<std::string> ids = GetBlueprintVariantIds();
    return ids.empty() ? std::string() : ids[0];
}

// ---- Offers: "id:more|start|end"

void SCSUserAttributes::ReadOffers(const List<std::string>& offers)
{
    const List<std::string> before = std::exchange(OfferIDs, {});
    OfferStartDates.clear();
    OfferEndDates.clear();
    for (const std::string& offer : offers) {
        const List<std::string> pieces = Split(offer, '|'), id = Split(pieces[0], ':');
        auto date = [&](size_t place) -> std::optional<DateTime> {
            DateTime time;
            if (place >= pieces.size() || !DateTime::TryParse(pieces[place], time)) return {};
            return time.As(Zone::Utc);
        };
        OfferIDs.Add(std::string(Trim(id.size() == 2 ? id[0] : pieces[0])));
        OfferStartDates.Add(date(1));
        OfferEndDates.Add(date(2));
    }
    if (before != OfferIDs) UpdateOffers();
}
bool SCSUserAttributes::IsOfferActive(std::string_view offerId) const
{
    const int place = GetOfferIndex(offerId);
    if (place < 0) return false;
    const std::optional<DateTime>&start = OfferStartDates[size_t(place)], &end = OfferEndDates[size_t(place)];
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
    if (!OffersManager::HasInstance()) return;
    OffersManager::Instance()->UpdateOffers(nullptr);
    if (SpindleStartUpScene::HasInstance()) SpindleStartUpScene::Instance()->ShouldForceUpdateOffers = false;
}

// ---- Advertisements: "Home:3:10"

void SCSUserAttributes::ReadPlacements(std::string_view list)
{
    s_placements.clear();
    for (const std::string& item : ReadList(list)) {
        const List<std::string> pieces = Split(item, ':');
        Limits limits;
        if (pieces.size() > 1) TryParseNumber(pieces[1], limits.daily);
        if (pieces.size() > 2) TryParseNumber(pieces[2], limits.lifetime);
        for (LKAdsPlacementType type : All<LKAdsPlacementType>())
            if (type != LKAdsPlacementType::Invalid && EqualIgnoringCase(::NameOf(type), pieces[0])) s_placements.Set(type, limits);
    }
}
bool SCSUserAttributes::IsAdvertPlacementActive(LKAdsPlacementType placement)
{
    const Limits* limits = s_placements.Find(placement);
    if (!limits) return false;
    LKPlayerData& player = PlayerInfoScript::Player();
    player.CheckResetAdvertCountToday();
    return (limits->daily == 0 || player.AdvertCountToday < limits->daily) && (limits->lifetime == 0 || player.AdvertCountLifetime < limits->lifetime);
}

// ---- Asking and telling the server

DESCRIBE(SCSManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void SCSManager::OnCreated()
{
    Singleton::OnCreated();
    ICMultiplayerEvent::onGetSCSData += Bind(this, &SCSManager::OnGetSCSData);
}
void SCSManager::OnDestroyed()
{
    ICMultiplayerEvent::onGetSCSData -= Bind(this, &SCSManager::OnGetSCSData);
    Singleton::OnDestroyed();
}
void SCSManager::OnGetSCSData(const Value& attributes)
{
    const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance();
    if (session && session->SCSUserAttributes) session->SCSUserAttributes->UpdateSCSUserAttributes(attributes, true);
}

void SCSManager::UpdateRequestTime()
{
    if (const Ref<SCSManager>& manager = Instance()) manager->m_delay = MiscParams::Instance().SCSDelayRequestSecond;
}
void SCSManager::UpdateSCSData()
{
    const Ref<SCSManager>& manager = Instance();
    if (!manager || manager->m_request || (TutorialController::Instance() && !TutorialController::IsFTUEComplete())) return;
    manager->m_request = manager->StartRoutine(manager->RequestLater());
}
Routine SCSManager::RequestLater()
{
    co_await Seconds(float(m_delay));
    m_request = nullptr;
    if (!SceneFlowManager::InBattleScene()) UpdateSegmenDataImmediately();
}
void SCSManager::UpdateSegmenDataImmediately(Callback<> done, bool isRealtime)
{
    const Ref<SCSManager>& manager = Instance();
    if (!manager) return;
    std::exchange(manager->m_request, nullptr).Stop();
    manager->RequestGetSCSTime = Clock::Real();
    manager->NeedToGetNewSCSData = false;
    Multiplayer::GetSCSData([done](auto&&...) { done(); }, isRealtime)->Execute();
}

void SCSManager::SetSCSAttributes(const Value& attributes)
{
    if (attributes.size() > 0) Multiplayer::SetSCSAttributes(attributes)->Execute();
}
void SCSManager::TrackSSCount()
{
    if (!PlayerInfoScript::HasInstance()) return;
    Map<std::string, int> counts;
    auto count = [&](const std::string& key) { counts.Set(key, counts.Contains(key) ? counts[key] + 1 : 1); };
    for (const Ptr<WrestlerItem>& wrestler : PlayerInfoScript::Resources().Wrestlers) {
        if (!wrestler || !wrestler->Form) continue;
        count("lp.have_ss_class." + ::NameOf(wrestler->GetMainGemType()));
        count("lp.have_ss_rarity._" + wrestler->Form->TierRarityToStringForSCS());
    }
    ValueMap attributes;
    for (const auto& [key, number] : counts) attributes.Set(key, number);
    SetSCSAttributes(attributes);
}
