#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class CurrencyData;
class FightCard;
class FightClubWrestlerSlot_1_2_Script;
class Image;
class Text;

// All questions about a fight card. Each has one action, which may have a price: "modalMode" says which.
//
//     "confirmCall": Callback<>, to leave or give up; "reqString": text, who is missing; "isAutofillHeal": bool
//     "fightCard", "joinWrestlers": ids, "" for free places; "isAutofill": bool
//     "currentSlot", "currentWrestler", "packCost": int, "cashCost": int64_t
class FightClubModalsScript : public UIScreen {
    COMPONENT(FightClubModalsScript, UIScreen)
public:
    ENUM_IN_CLASS(
        modalModes, quitConfirm = 0, leaveConfirm, lootConfirm, healConfirm, healAndBuyConfirm, joinConfirm, buyConfirm, autoFillFailed)

    static void AskToJoin(const Ptr<FightCard>& card, const List<std::string>& superstars, bool isAutofill);
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickAction(); // what the question asks about

private:
    struct Price {
        Ptr<CurrencyData> currency; // none: free
        int64_t amount = 0;
    };

    void Ask(modalModes mode);
    std::string GetWords(modalModes mode) const;
    Price GetPrice(modalModes mode) const;

    void BuyTickets();
    void Join();
    void OnJoined(int totalTalent);
    void GoToLoot();
    void Heal();

    Ref<Text> titleText, bodyText, buttonText, priceText;
    Ref<SceneObject> price;
    Ref<Image> priceIcon;

    modalModes modalMode = modalModes::quitConfirm;
    Ptr<FightCard> currentFightCard;
    List<std::string> joinWrestlers;
    Ref<FightClubWrestlerSlot_1_2_Script> currentSlot;
    Ptr<WrestlerItem> currentWrestler;
    Callback<> mConfirmCallback;
    std::string m_missing; // whom a slot asks for
    int m_packs = 0;
    int64_t m_cash = 0;
    bool m_isAutofill = false, m_needsHealing = false;
};
