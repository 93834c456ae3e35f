#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "superstars/Forward.h"
#include <string>

class Boost;

// What a link of superstars brings: a tag team, a family, an era.
class LinkBonusItem {
public:
    void RegisterData(const Ptr<EraAndStableData>& link);

    std::string link_ID, link_logo, link_description; // the description is a text key
    Ptr<EraAndStableData> group;
};

// Bonuses for superstars of one team that belong together.
class LinkBonusController : public Singleton<LinkBonusController> {
    COMPONENT(LinkBonusController, Singleton<LinkBonusController>)
public:
    using Team = List<Ptr<WrestlerItem>>;

    Ptr<LinkBonusItem> p1_active_link, p2_active_link; // the player's and the opponent's; none without

    static bool IsTeamMatch(); // the coming battle is a tag-team or versus match
    // Only before such a battle; in it the links stay.
    void UpdateLinkBonuses(const Team& team, const Team& opponents);
    Ptr<Boost> GetLinkBoostWithWrestler(const WrestlerItem& wrestler, bool isOpponent) const;
    Ptr<LinkBonusItem> ActiveLink(bool isOpponent) const; // none in a single match
    static bool DoesWrestlerHaveLink(const WrestlerData& wrestler, std::string_view linkID);
};
