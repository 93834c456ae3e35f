#pragma once
#include "engine/core/Ptr.h"

#include <string>
#include <string_view>

class SSGroupData;
class WrestlerItem;

// What a superstar looks like. It is made from its row and its id alone, so it is the same everywhere and on every day.
struct FighterLook {
    std::string id;            // of the group; hair, skin and clothes follow from it
    std::string color = "Red"; // of the class
    bool isFemale = false;
    int size = 1; // Small 0, Medium 1, Large 2, larger than life 3
    std::string tier = "Gold";
    std::string gear; // the clothes' own colour, of a skin; empty for that of the class

    static FighterLook Of(const SSGroupData& group, std::string_view skinVisualID = {});
    static FighterLook Of(const WrestlerItem& wrestler);
    // Of the superstar whose model has that name. Unknown ones look like somebody, too.
    static FighterLook OfModel(std::string_view name);
    // Another player's face: all that is known of him is his id, so every second one is a woman.
    static FighterLook OfPlayer(std::string_view id);
    static FighterLook Referee() { return {.id = "referee", .color = "Black", .tier = "Silver"}; }

    float Width() const { return kWidths[size]; }
    float Height() const { return kHeights[size]; }
    // Who has a drawing of all pieces of his own is larger than life.
    bool HasCostume() const { return size == 3; }
    std::string CostumePath() const { return "Art/Costumes/" + id; }
    bool operator==(const FighterLook&) const = default;

private:
    static constexpr float kWidths[] = {0.92f, 1, 1.16f, 1.85f}, kHeights[] = {0.92f, 1, 1.08f, 1.12f};
};
