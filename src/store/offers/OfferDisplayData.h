#pragma once
#include "data/DataManager.h"
#include "engine/core/Enum.h"

class OfferDisplayDataRaw;

// How much of a row of the store an offer takes.
ENUM(CombinationType, Banner = 0, Single3, Single2, Combo, BigBanner)

// Where the pictures of items stand on an offer, and what they are.
ENUM(OfferDisplayType, None = 0, JustBG, BGAndItemsCentered, BGAndItemsRight, BGTextAndItemsCentered, BGTextAndItemsRight)
ENUM(OfferBonusItemTypes, None = -1, Poster, Token, Currency, GrabBags, Skins, SSGroup)

// What an offer looks like.
class OfferDisplayData {
public:
    struct Item {
        std::string image, text;
        OfferBonusItemTypes type = OfferBonusItemTypes::None;
        int amount = 0;
    };
    void Populate(const OfferDisplayDataRaw& raw);

    std::string ID, Gate, OfferBackgroundImage, OfferBadgeText, OfferDescriptionText;
    OfferDisplayType DisplayType = OfferDisplayType::None;
    bool EnableGlowEffect = false;
    List<Item> Items;
};

class OfferDisplayDataManager : public DataManager<OfferDisplayData> {
    BINARY_TABLE_MANAGER(OfferDisplayDataManager)
};
