#pragma once
#include "engine/core/List.h"
#include "ui/popups/UIToolTipController.h"

class AllianceData;
class AllianceUserData;
class FactionTileController_r23;
class Image;
class PlayerProfileLeagueRank;
class ProgressBar;
class Sprite;
class Text;
class VersusStandings;
class WrestlerItem;
class WrestlerTileScript;
class XPLevelData;

// Who a player is and how far he has come, on his page and on the card that others open.
class PlayerCard : public Component {
    COMPONENT(PlayerCard, Component)
public:
    void ShowOwn(const Ptr<AllianceUserData>& self); // none outside a faction
    void Show(const Ptr<AllianceUserData>& member);  // none when nobody knows him
    void ShowRoadStars();                            // his own, which the server may have counted anew
    void OnTapTotalTalent();
    const std::string& GetName() const { return m_name; }

private:
    struct Standing {
        std::string name, id;
        Ptr<XPLevelData> level;
        int superstars = 0, talent = 0, vipLevel = 0;
        bool isSubscriber = false;
        uint32_t vipEnd = 0; // Unix seconds
    };
    void ShowPerson(const Standing& standing);
    void ShowMembership(const Ptr<AllianceUserData>& member, bool isOwn);
    void ShowFaction(const Ptr<AllianceData>& joined, bool isOwn);
    void ShowFavourites(const List<Ptr<WrestlerItem>>& superstars, bool isOwn);
    void OnSSClicked(Ref<WrestlerTileScript> tile);

    std::string m_name;
    int powerVal = 0;
    Ref<Text> playerName, role, lastOnline, power, rank, superstars, extra, extraLabel, vip, noFaction, quests, questsAverage;
    Ref<Image> picture, vipIcon, extraIcon;
    List<Ptr<Sprite>> extraSprites; // the road, help
    Ref<ProgressBar> experience;
    Ref<PlayerProfileLeagueRank> league;
    List<Ref<WrestlerTileScript>> favourites;
    Ref<SceneObject> favouritesTitle, favouritesParent, tooltipTarget, questsTile;
    Ref<FactionTileController_r23> faction;
    Ref<VersusStandings> showdowns;
    UIToolTipController::Config tooltipConfig{.tailDirection = UIToolTipController::TailDirection::AutoUpDown};
};
