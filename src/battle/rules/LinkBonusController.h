#pragma once
#include "core/Singleton.h"
#include "engine/core/NotBuilt.h"
#include "superstars/Forward.h"

// Bonuses for superstars of one team that belong together.
class LinkBonusController : public Singleton<LinkBonusController> {
    COMPONENT(LinkBonusController, Singleton<LinkBonusController>)
public:
    static bool DoesWrestlerHaveLink(const WrestlerData& wrestler, std::string_view linkID)
    {
        NOT_BUILT();
        return false;
    }
};
