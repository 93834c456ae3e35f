#pragma once
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Image;
class RewardEntry;

ENUM(PosterTileMode, Recruit = 0, DisplayOnly, Swap, PostMatch, MoveUpgrade, RecruitFromGachaList, PosterReveal)

// The card of a poster or of shards.
class PosterTileScript : public Component {
    COMPONENT(PosterTileScript, Component)
public:
    void Populate(const Ptr<RewardEntry>& reward);
    void PopulateShard(const Ptr<RewardEntry>& reward, bool showBanner);
    void RefreshOverlay();

    PosterTileMode TileMode = PosterTileMode::Recruit;
    Ref<Image> PosterIcon;
};
