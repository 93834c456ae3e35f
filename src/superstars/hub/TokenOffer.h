#pragma once
#include "superstars/Forward.h"

// The popup that says that tokens are missing for the next step of a superstar, and offers a bag that holds some.
class TokenOffer {
public:
    static void Show(const WrestlerItem& superstar);
};
