// What the server sends about the player's mail.
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/ScreenQueries.h"
#include "core/TFUtils.h"
#include "core/ToLimited.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "events/mail/MailData.h"
#include "events/mail/MailManager.h"
#include "items/belts/GrantedEquipment.h"
#include "net/Granted.h"
#include "store/offers/OffersDataManager.h"
#include "store/screen/NestedOfferController.h"
#include "store/screen/StoreMain.h"
#include "store/screen/StoreStackController.h"
#include "ui/popups/Tell.h"

using Type = ICMPMessageType;

static MailManager& Mails() { return *MailManager::Instance(); }

// ---- New mail

// It came because an offer was bought on the maker's page.
static void TakeOutOfStore(const std::string& offer)
{
    if (offer.empty()) return;
    OffersDataManager::Instance().DecrementStock(offer);
    if (!FindOnStack<StoreStackController>() || !StoreMain::Instance()) return;
    StoreMain::Instance()->needRefreshOfferTab = true;
    if (const auto nested = As<NestedOfferController>(UIManager::Instance()->TopScreen())) nested->OnFocusManually();
    else StoreMain::Instance()->OnFocusManually();
}

// Values: box, id, whether a toast tells of it, that toast's text only then, date, and what else there is.
static void ProcessNewMail(MessageCursor data)
{
    const auto next = [&data] {
        const Value value = data.Current();
        data.MoveNext();
        return value;
    };
    const std::string category = next().To<std::string>(), id = next().To<std::string>();
    const std::string toast = next().To<bool>() ? next().To<std::string>() : "";
    const int64_t date = ToLimited(next());
    const Value custom = next();
    Mails().NewMail(id, category, toast, date, custom);
    if (!custom.IsMap()) return;
    const std::string kind = TFUtils::LoadString(custom, "notify_id", "");
    if (kind == "FactionGift") Toast("!!TOAST_FACTION_GIFT");
    if (kind == "PortalIAPReward") TakeOutOfStore(TFUtils::LoadString(custom, "offer_id", ""));
}

// ---- Fetched mail

// {box: [JSON text of a mail, ...]}; a box that is missing was not looked into.
static void ProcessGetMailR37(MessageCursor data)
{
    const std::string asked = data.Current().IsText() ? data.Current().Text() : "";
    if (asked.empty() || !data.MoveNext() || !data.Current().IsMap()) return;
    const Value boxes = data.Current();
    List<std::string> fetched;
    for (const std::string& category : Split(asked, ',')) {
        const Value* texts = boxes.Find(category);
        if (!texts || !texts->IsList()) continue;
        fetched.Add(category);
        for (const Value& text : texts->List())
            Guarded("a mail", [&] {
                const Value record = text.IsText() ? Json::Parse(text.Text()) : text;
                if (record.IsMap()) Mails().AddMail(category, MailData::Read(record));
            });
    }
    Mails().FinishFetch(fetched);
}

static void ProcessGetMailUnreads(MessageCursor data)
{
    if (!data.Current().IsList() || !BadgingSystemManager_R48::Instance()) return;
    List<std::string> ids;
    for (const Value& id : data.Current().List()) ids.Add(id.To<std::string>());
    Mails().SetUnreadRewards(ids);
}

// ---- Claims

static void ProcessClaimMailRewards(MessageCursor data)
{
    const Value& result = data.Current();
    if (!result.IsMap()) return;
    Mails().RewardsDict = result;
    if (const Value* won = result.Find("belt_rune_data")) GrantBeltsAndRunes(*won);
}

static constexpr RefusalText kRefusals[] = {{0, "!!MAIL_REFUSED", "!!MAIL_REFUSED_WORDS"}};

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::NEW_MAIL, Granted(ProcessNewMail));
    hub.On(Type::GET_MAIL, Granted(ProcessGetMailR37));
    hub.On(Type::GET_MAIL_UNREADS, Granted(ProcessGetMailUnreads));
    hub.On(Type::DELETE_MAIL_URL, [](Type, MessageCursor) {}); // it has gone from the boxes already
    hub.On(Type::CLAIM_MAIL_REWARDS, Granted(ProcessClaimMailRewards, kRefusals));
    hub.On(Type::SELL_MAIL_BELT_RUNE_REWARDS, Granted([](MessageCursor) {}, kRefusals)); // whoever has asked goes on by himself
});
