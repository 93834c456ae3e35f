#pragma once
#include "engine/core/Value.h"

// The segment in which the server has put the player: which tables, offers and advertisements hold.
class SCSUserAttributes {
public:
    void Read(const Value& segment);
    std::string GetBlueprintVariantId() const; // empty: the tables that all have
    void UpdateOffers();
    bool IsAdvertPlacementActive(const std::string& placement) const;

private:
    std::string m_blueprintVariant;
};

class SCSManager {
public:
    static void UpdateRequestTime();
};
