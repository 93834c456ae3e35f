#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "net/TFServerOp.h"

class CurrencyData;
class GachaEventStatus;
class Text;
class UIScreen;
struct ButtonSet;

// What a press on a pack of loot does, on the page of an event and in the summary of a pull: it pays and pulls, or it leads to what
// the player is short of.
namespace GachaPulls {

enum class Start {
    Asked,        // the server draws: the callback will run
    Opened,       // the first steps draw without a server
    Subscription, // the offer of it has opened
    Short,        // an offer, the way to what is missing, or word that it is over
};
// `pulled` as GachaManager::OpenGacha has it; `again` when the missing currency was bought meanwhile; `back` when the offers close.
Start Pull(const Ptr<GachaEventStatus>& event, const Ptr<ButtonSet>& pack, MessageCallback pulled, Callback<> again, Callback<> back);

// Reports and saves what the last pull has brought, the best order made. False when it has brought nothing.
bool TakeRewards(const Ptr<ButtonSet>& pack);
void OpenRewards(const Ptr<ButtonSet>& pack); // shows them

// Offers of a currency; without any, the places where it can be won.
void OfferMore(const Ptr<CurrencyData>& currency, Callback<> back);
// Waits until another screen has covered this one and is gone again.
Routine WaitUntilBack(Ref<UIScreen> screen);

// "1:!!GACHA_RESULT_RARITY5:F5A623": so many of a rarity, in its colour. False, and nothing written, for any other text.
bool WriteGuarantee(const std::string& text, const Ref<Text>& amount, const Ref<Text>& rarity);

} // namespace GachaPulls
