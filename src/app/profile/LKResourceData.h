#pragma once
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"

class BeltRuneManager_R39;
class MomentPosterItem;
class PlayerLeagueManager;
class TokenData;

// What the player owns, as the server last told.
class LKResourceData {
public:
    List<Ptr<WrestlerItem>> Wrestlers;
    Map<Ptr<TokenData>, int> Tokens;
    Map<Ptr<PosterData>, int> Posters;
    Map<std::string, int> Color_TP_Pools; // by the colour's name
    Map<std::string, int64_t> CurrencyInventory;
    List<Ptr<MomentPosterItem>> MomentPosters;
    Event<const Ptr<WrestlerItem>&> onWrestlerUpdated;

    int64_t HardCurrency = 0, SoftCurrency = 0;

    int GetTokenCount(const Ptr<TokenData>& token) const { return Tokens.Get(token, 0); }
    int GetColorTP(GemType color) const;
    int64_t Get_HSF_Currency(GemType wrestlerClass) const;
    int64_t Get_HSF_Currency(std::string_view currencyID) const { return CurrencyInventory.Get(currencyID, 0); }
    const Ptr<BeltRuneManager_R39>& GetBeltRuneManager();
    const Ptr<PlayerLeagueManager>& GetPlayerLeagueManager();

private:
    Ptr<BeltRuneManager_R39> m_belts;
    Ptr<PlayerLeagueManager> m_league;
};
