#pragma once
#include "battle/rules/Enums.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class InventoryItem;

ENUM(FeatureType, MOVE = 0, SS_LINK, TITLE, HP, TALENT, GEM, CLASS, ERA, IMAGE, TRAINER_SKILL, LT_BOOST)

// One thing that a gacha's screen praises about an item.
struct GachaFeaturedFeature {
    FeatureType type = FeatureType::MOVE;
    int move_index = 0;
    int trainer_talent = 300;
    std::string logo_texture; // of a link or a boost, when the superstar has it
    GemType stats_type = GemType::None;
};

// An item that a gacha advertises.
class GachaFeaturedItem {
public:
    explicit GachaFeaturedItem(std::string_view text); // its id and its features: "Poster_1321B,MOVE:1,ERA"

    Ptr<InventoryItem> item;
    List<GachaFeaturedFeature> feature_list;
};
