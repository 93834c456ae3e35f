#pragma once
#include "engine/core/List.h"
#include "engine/core/Value.h"

// The segment in which the server has put the player: which tables, offers and advertisements hold.
class SCSUserAttributes {
public:
    void Read(const Value& segment);
    std::string GetBlueprintVariantId() const; // empty: the tables that all have
    void UpdateOffers();
    bool IsAdvertPlacementActive(const std::string& placement) const;

    bool isShowReactivation = false; // for players who have come back after long
    std::string ReactivationOfferID;
    List<std::string> OfferIDs; // of the store

private:
    std::string m_blueprintVariant;
};

class SCSManager {
public:
    static void UpdateRequestTime();
    static void UpdateSCSData(); // with the player's present amounts
    static void SetSCSAttributes(const Value& attributes); // by name

    static inline bool isSetLastActiveVersion = false; // once in a run
};
