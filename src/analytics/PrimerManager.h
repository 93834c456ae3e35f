#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"

#include <array>

// The moments at which the game may ask. Their order is that of "IDFALocationCap".
ENUM(PrimerLocation, Home = 0, LevelUp, Victory, Store, RV, TermsOfService, Loading)

// Explains, before the system asks, why the game would like to recognise the player in other apps. Features hand over what they were
// about to do; it happens at once, or when the player has answered:
//
//     PrimerManager::Instance()->CheckPrimerIDFA(PrimerLocation::Store, Bind(this, &BottomMenuController::OnStoreClick));
//
// Nobody has to be asked on this system, so `userAccepted` holds from the start.
class PrimerManager : public ZQXSingleton<PrimerManager> {
    COMPONENT(PrimerManager, ZQXSingleton<PrimerManager>)
public:
    void CheckPrimerIDFA(PrimerLocation location, Callback<> next);                // never asks twice at once
    void AddCallbackTutorial(Callback<> next) { m_afterAnswer = std::move(next); } // once, after the answer
    void ForceCloseLastPrimerOnTutorialActive();                                   // as if it had never been shown; what was to follow does
    int64_t LastShowPrimer();                                                      // seconds since 1970, by this device; -1: never

    void OnCreated() override;

    bool userAccepted = true;
    static inline bool IsActivePrimer = false;

private:
    struct Counts {
        int today = 0, total = 0;
        std::array<int, 7> byLocation{};
    };
    bool MayAsk(PrimerLocation location);
    void Show(PrimerLocation location);
    void Save() const;
    void Close(bool isAccepted);
    void Report(const std::string& interactionObject, bool isTap) const;

    Counts m_counts;
    Callback<> m_next, m_afterAnswer;
    PrimerLocation m_location = PrimerLocation::Home;
    int64_t m_lastShow = -1, m_showBefore = -1;
};
