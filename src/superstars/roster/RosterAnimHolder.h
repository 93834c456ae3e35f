#pragma once
#include "core/Singleton.h"

// Holds the override controllers that each superstar model copies.
class RosterAnimHolder : public Singleton<RosterAnimHolder> {
    COMPONENT(RosterAnimHolder, Singleton<RosterAnimHolder>)
};
