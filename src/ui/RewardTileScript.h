#pragma once
#include "engine/scene/Component.h"

class Image;
class RewardEntry;
class Text;

// A reward as a tile: its picture and how many.
class RewardTileScript : public Component {
    COMPONENT(RewardTileScript, Component)
public:
    void Populate(const RewardEntry& reward);
    void SetAmountText(const std::string& text);

    Ref<Image> RewardImage;
    Ref<Text> AmountText;
    int TileMode = 0;
};
