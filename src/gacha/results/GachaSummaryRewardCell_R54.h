#pragma once
#include "engine/scene/Component.h"
#include "gacha/results/GachaTileData_R54.h"

class ZQXText;

// Some rewards side by side in the summary of a pull.
class GachaSummaryRewardCell_R54 : public Component {
    COMPONENT(GachaSummaryRewardCell_R54, Component)
public:
    void Populate(const Ptr<GachaTileData_R54>& row);

    Ref<SceneObject> spawnPoint, rewardTilePrefab;

private:
    Ptr<GachaTileData_R54> m_row;
};

class GroupGachaSummaryRewardHeader_R54 : public Component {
    COMPONENT(GroupGachaSummaryRewardHeader_R54, Component)
public:
    void Populate(std::string_view title);

    Ref<ZQXText> txtTitle;
};
