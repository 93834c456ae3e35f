#pragma once
#include "engine/core/Enum.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

// The line-up for a tournament.
class PVPOffensiveSSController : public UIScreen {
    COMPONENT(PVPOffensiveSSController, UIScreen)
public:
    void Setup() override;

    ENUM_IN_CLASS(SlotMode, PrepScreen = 0, DefensiveSS, OffensiveSS)
    void Populate(SlotMode mode, bool showsChoice);
    void SetSelectedDefensiveSS(const Ptr<WrestlerItem>& wrestler);
    void OnBookButtonPressed(int slot); // chooses a superstar for it in the roster
    List<Ptr<WrestlerItem>> GetWrestlers() const;
    List<Ptr<WrestlerItem>> GetPVPOpponentWrestlers() const; // none before there is an opponent
    bool CanSwapSSOrder() const;
    void SwapSSOrder();
    Ptr<WrestlerItem> GetCurrentExcludedSS() const; // these three for SelectedSlot
    std::string GetCurrentSSID() const;
    List<std::string> GetCurrentRequirement() const;
    void UpdateRPSFX();

    Ref<SceneObject> RPSAdvantageTemplate, RPSAdvantageTemplateLowrez; // the glow of a class that beats the opponent's
    int SelectedSlot = 1;                                              // that the roster fills, from 1
    bool IsRevenge = false;
    SlotMode currentMode = SlotMode::PrepScreen;
};
