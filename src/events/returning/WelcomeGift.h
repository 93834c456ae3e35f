#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>
#include <string_view>

class RewardEntry;

// What a player gets for coming back: items, and perhaps a superstar. The login names it as
//     [{"SoftCurrency": 2000, "GachaToken": 2}, {"superstar": "SS_1043B"}]
struct WelcomeGift {
    static WelcomeGift Read(std::string_view text); // empty for one that cannot be read
    std::string superstarToRecruit() const;         // who now enters the ring for the first time; empty without one

    List<Ptr<RewardEntry>> rewards;
    std::string superstar;
};
