#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class Text;

// Heals a whole line-up before it goes in: with health packs, and with cash for those that are missing.
//
//     HealModalsScript::HealFirst(lineup.superstars, /*isFightCard=*/true, Bind(this, &FightClubController::Join));
class HealModalsScript : public UIScreen {
    COMPONENT(HealModalsScript, UIScreen)
public:
    ENUM_IN_CLASS(modalModes, healConfirm = 0, healAndBuyConfirm, buyConfirm)
    using Team = List<Ptr<WrestlerItem>>;

    struct Cost {
        int packs = 0;
        int64_t cash = 0; // for the packs that the player lacks
        bool IsFree() const { return packs <= 0 && cash <= 0; }
    };
    static Cost CostOf(const Team& team);
    static void Heal(const Team& team, Callback<> healed); // at that price, without a question

    // `next` runs at once when everybody is well, or else once they are. Free places may be empty.
    static void HealFirst(const Team& team, bool isFightCard, Callback<> next);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void ManagedUpdate() override;
    void OnClickHeal();

private:
    void OnHealed();

    // Parts of the template
    Ref<Text> titleText, bodyText, packCostText, cashCostText, packsOwnedText, cashOwnedText;
    Ref<SceneObject> packCost, cashCost;

    Team m_team;
    Callback<> mCallbackComplete;
    bool m_isFightCard = false;
};
