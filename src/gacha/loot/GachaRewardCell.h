#pragma once
#include "gacha/loot/GachaRewardTileScript.h"

// A row of the loot table with up to two rewards.
class GachaRewardCell : public Component {
    COMPONENT(GachaRewardCell, Component)
public:
    void Populate(const Ptr<GachaRewardTileData>& row);
    const Ptr<GachaRewardTileData>& Data() const { return _data; }

    GachaRewardTileScript::ClickCallback OnClickCallback;
    Ref<SceneObject> layoutSpawnPoint, tilePrefab;

private:
    Ptr<GachaRewardTileData> _data;
};

// A heading of the loot table.
class GroupRewardHeader : public Component {
    COMPONENT(GroupRewardHeader, Component)
public:
    void Populate(std::string_view title, const std::string& league); // without a league there is no sign for it

    Ref<ZQXText> txtTitle, txtLeague;
    Ref<SceneObject> LeagueIcon;
};
