#pragma once
#include "engine/core/Callback.h"
#include "superstars/Forward.h"

// Contracts of a superstar's entourage. Whoever leaves a place is paid off.
class EntourageChange {
public:
    static constexpr int kMentorPlace = 4;

    // Puts somebody into a place, or frees it with none, while the player waits. `done` hears once whether that has happened.
    static void Send(const Ptr<WrestlerItem>& trainee, int place, const Ptr<WrestlerItem>& next, Callback<bool> done);

    // Runs `next` when the player can pay, once he has agreed to the message if there is one; else offers coins.
    static void Pay(int64_t cost, Callback<> next, const std::string& message = {}, std::string_view title = "!!TRAINERS_UNSET_TITLE");

    static bool IsUseful(const WrestlerItem& trainer, const WrestlerItem& trainee); // as what it stands there
    static void ReportNewStrength(const Ptr<WrestlerItem>& trainer);                // to all whom it trains
};
