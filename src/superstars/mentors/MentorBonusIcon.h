#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Image;
class MentorItemData;
class Sprite;
class TrainerData;

// What a mentor brings more of: a kind of score, or a currency.
class MentorBonusIcon : public Component {
    COMPONENT(MentorBonusIcon, Component)
public:
    void Show(const Ptr<TrainerData>& mentor);
    static std::string AmountOf(const MentorItemData& mentor); // "+20%"; empty for one without a buff
    static std::string AmountOf(const TrainerData& mentor);

    Ref<Image> icon;
    Ptr<Sprite> score, showdownScore, feudScore;
};
