#include "events/contests/RBECarouselTile_R44.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/ContestPictures.h"
#include "events/contests/RBECarouselData.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEPointMethodData.h"
#include "events/contests/RBEPointMethodEntry.h"
#include "events/contests/RBETaskTile_R44.h"
#include "events/contests/RBEUser.h"
#include "events/SeasonEvents.h"
#include "factions/feud/FactionFeudData.h"
#include "gacha/GachaEventDataManager.h"
#include "items/CurrencyData.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/DeepLinkManager.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "superstars/rows/TokenData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(RBECarouselTile_R44)
{
    FIELDS(typeText, descText, timerText, carouselImage)
    OPTIONAL_FIELDS(battleLeftVal, earnedVal, attemptVal, currencyIcon, priceGroup, timerGroup, offerPrice)
    BUTTONS(OnClickedCarousel)
}

// "Earned:  <color=@amber>{0}/{1}</color>"
static std::string GetProgressString(const std::string& text)
{
    const size_t number = text.find("{0}");
    return number == text.npos ? text : text.substr(0, number) + " <color=@amber>" + text.substr(number) + "</color>";
}
template <class... A>
static std::string Progress(const char* key, const A&... values)
{
    return Format(GetProgressString(ZQXLocalization::Get(key)), values...);
}

void RBECarouselTile_R44::Populate(const Ptr<RBECarouselData>& carouselData, const Ptr<RBEEventData>& wrapperRBE)
{
    _data = carouselData;
    m_wrapper = wrapperRBE;
    timeUp = false;
    Write(typeText, _data->Name.empty() ? ToUpper(NameOf(_data->Type)) : _data->Name);
    Write(descText, _data->Desc);
    for (const Ref<Text>& label : {battleLeftVal, earnedVal, attemptVal, offerPrice}) Write(label, "");
    Switch(priceGroup, _data->Type == RBECarouselType::offer || _data->Type == RBECarouselType::loot);
    ShowPicture();
    ShowTarget();
    if (_data->Type == RBECarouselType::loot && offerPrice && offerPrice->GetText().empty()) Switch(priceGroup, false); // it names none
    m_countdown = _data->EndTime.IsSet() ? Countdown::Until(_data->EndTime.ToUnix(), Countdown::Source::ServerClock) : Countdown();
    Switch(timerGroup, m_countdown.IsSet() && !m_countdown.IsOver());
    OnFrame();
}

// The template's poster stays where the table names none.
void RBECarouselTile_R44::ShowPicture()
{
    static constexpr const char* kPosters[] = {"Missions", "Contest", "Tour", "Cards", "Feud", "Showdown", "Gala", "Parcel", "Contest"};
    const std::string& own = _data->CarouselBannerODL;
    const std::string path = own.empty()                  ? std::string("UI/Events/") + kPosters[size_t(_data->Type)]
                             : own.starts_with("UI/RBE/") ? own
                                                          : "UI/RBE/" + own;
    if (const Ptr<Sprite> built = ZQXResourceManager::LoadResource<Sprite>(path)) carouselImage->SetSprite(built);
    else if (path.find("..") == path.npos) ContestPictures::Load(path, carouselImage);
}

// ---- What it leads to

void RBECarouselTile_R44::FillName(const std::string& name) { Write(descText, ReplaceAll(_data->Desc, "{0}", name)); }

void RBECarouselTile_R44::ShowTarget()
{
    const std::string& id = _data->CardID;
    switch (_data->Type) {
    case RBECarouselType::task: return ShowTask();
    case RBECarouselType::rbe: return ShowContest();
    case RBECarouselType::pve: return ShowChapter();
    case RBECarouselType::gb: return ShowFightCard();
    case RBECarouselType::offer: return ShowOffer();
    case RBECarouselType::loot: return ShowLoot();
    case RBECarouselType::ff:
        if (const Ptr<FactionFeudData> feud = FactionFeudDataManager::Instance().GetData(id)) FillName(ZQXLocalization::Get(feud->Name));
        return;
    case RBECarouselType::versus:
        if (const Ptr<VersusTourneyItemData> tourney = VersusTourneyDataManager_R36::Instance().GetData(id))
            FillName(ZQXLocalization::Get(tourney->DisplayName));
        return;
    case RBECarouselType::none: return;
    }
}

void RBECarouselTile_R44::ShowTask()
{
    const Ptr<RBEPointMethodEntry> task = m_wrapper ? RBEManager::Instance()->GetTaskData(*m_wrapper, _data->CardID) : nullptr;
    if (!task) return;
    const Ptr<RBEPointMethodData> row = task->Data();
    const Ptr<RBEUser> progress = RBEManager::Instance()->GetRBEUser(m_wrapper->ID);
    if (row->FiniteCompletionCount > 0)
        Write(attemptVal, Progress("!!R44_CAROUSELCARD_TASK_ATTEMPTS", progress->GetPMAttemptCount(row->ID), row->FiniteCompletionCount));
    Write(descText, RBETaskTile_R44::Describe(*row));
    static const List<std::string> kNamed{"win", "openItem", "collectStars", "expendItem", "addWarscore", "levelSS", "factionXP",
        "obtainItem", "playerXP", "Rarity", "levelAbility", "battle", "collectLootCrate", "factionHelp", "Talent"};
    if (kNamed.Contains(row->CompletionCondition))
        Write(typeText, ZQXLocalization::Get("!!R44_CAROUSELCARD_TASK_" + ToUpper(row->CompletionCondition)));
}

void RBECarouselTile_R44::ShowContest()
{
    const Ptr<RBEUser> progress = RBEManager::Instance()->GetRBEUser(_data->CardID);
    const Ptr<RBEEventData> event = progress ? progress->Event() : RBEEventDataManager::Instance().GetData(_data->CardID);
    FillName(event ? event->EventName() : "");
    const int most = progress && event ? progress->GetTotalCurrencyFeeder(event->CurrencyID) : 0;
    if (most > 0)
        Write(earnedVal, Progress("!!R44_CAROUSELCARD_COMPETITIONS_PROGRESS",
                             ZQXLocalization::GetFormattedNumber(progress->GetEarnedPoint(event->CurrencyID)),
                             ZQXLocalization::GetFormattedNumber(most)));
}

void RBECarouselTile_R44::ShowChapter()
{
    Ptr<ChapterData> chapter = ChapterDataManager::Instance().GetData(_data->CardID);
    if (const Ptr<QuestData> quest = chapter ? nullptr : QuestDataManager::Instance().GetData(_data->CardID)) chapter = quest->Chapter();
    if (chapter) FillName(ZQXLocalization::Get(chapter->Name()));
}

void RBECarouselTile_R44::ShowFightCard()
{
    FightCardManager* cards = FightCardManager::Instance().get();
    if (!cards) return;
    Ptr<FightCard> card =
        cards->GetCurrentFightCards().Find([&](const Ptr<FightCard>& one) { return one->Data && one->Data->ID == _data->CardID; });
    if (!card) card = cards->GetFightCardOfChapterID(_data->CardID);
    if (!card || !card->Chapter) return;
    if (const int matches = card->Matches().Count(); matches > 0)
        Write(battleLeftVal, Progress("!!R44_CAROUSELCARD_BLITZ_PROGRESS", card->GetProgressQuest(), matches));
    FillName(ZQXLocalization::Get(card->Chapter->Name()));
}

void RBECarouselTile_R44::ShowLoot()
{
    const Ptr<GachaEventData> loot = GachaEventDataManager::Instance().GetData(_data->CardID);
    if (!loot) return;
    Switch(currencyIcon, bool(loot->Currency));
    if (loot->Currency) {
        if (currencyIcon) loot->Currency->LoadTextureToImage(currencyIcon);
        Write(offerPrice, Grouped(loot->Cost));
    }
    FillName(ZQXLocalization::Get(loot->Name));
}

// ---- Offers: what money buys gets its price from the device's store, which may take a while

void RBECarouselTile_R44::ShowOffer()
{
    _offer = OffersDataManager::Instance().GetData(_data->CardID);
    if (!_offer) return;
    FillName(_offer->StoreItemName());
    const bool isForMoney = _offer->OfferType != OfferTypeEnum::None && _offer->OfferType != OfferTypeEnum::AlternativeCurrency;
    Switch(currencyIcon, !isForMoney);
    if (!isForMoney) {
        Write(offerPrice, ZQXLocalization::GetFormattedNumber(_offer->AlternativeCostAmount));
        if (!currencyIcon) return;
        if (const Ptr<CurrencyData> currency = _offer->AltCurrency()) currency->LoadTextureToImage(currencyIcon);
        else if (const Ptr<TokenData> token = _offer->AltToken()) token->LoadTextureToImage(currencyIcon);
        else Switch(currencyIcon, false);
        return;
    }
    if (!LKIAPManager::Instance()) return;
    LKIAPManager::Instance()->onReceivedProductData += Bind(this, &RBECarouselTile_R44::OnProducts);
    LKIAPManager::Instance()->GetAllProductData({}, /*useLoadingVisual*/ false);
}

void RBECarouselTile_R44::OnProducts(const List<Ptr<ZQXIAPProduct>>& products, const std::string&)
{
    LKIAPManager::Instance()->onReceivedProductData -= Bind(this, &RBECarouselTile_R44::OnProducts);
    const Ptr<StoreData> package = _offer ? StoreDataManager::Instance().GetData(_offer->hardCurrencyPackageID) : nullptr;
    const Ptr<ZQXIAPProduct> product =
        package ? products.Find([&](const Ptr<ZQXIAPProduct>& one) { return one->productId == package->ProductID(); }) : nullptr;
    Write(offerPrice, product ? _offer->GetOfferPrice(product).now : "");
}

void RBECarouselTile_R44::OnDestroyed()
{
    if (LKIAPManager::HasInstance()) LKIAPManager::Instance()->onReceivedProductData -= Bind(this, &RBECarouselTile_R44::OnProducts);
}

// ---- Time and taps

void RBECarouselTile_R44::OnFrame()
{
    if (!m_countdown.IsSet() || !m_countdown.TakeNewSecond()) return;
    if (!m_countdown.IsOver()) return Write(timerText, PlayerInfoScript::BuildSeasonDaysString(m_countdown.SecondsLeft()));
    m_countdown = {};
    Switch(timerGroup, false);
    if (!std::exchange(timeUp, true)) ICMultiplayerEvent::OnForceRefreshRBEInfo();
}

void RBECarouselTile_R44::OnClickedCarousel()
{
    constexpr std::string_view kScheme = "larkspur://", kAction = "dat.Action.";
    if (!_data) return;
    std::string link = _data->Deeplink;
    if (link.empty() && _data->Type == RBECarouselType::task) link = MiscParams::Instance().DefaultRBEDeeplink;
    if (link.starts_with(kAction)) link = std::string(kScheme) + link;
    if (!link.starts_with(kScheme)) return;
    if (link.find("dat.Action.store") != link.npos) link += "/false/false";
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested(link);
}
