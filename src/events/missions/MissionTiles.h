#pragma once
#include "engine/scene/Instantiate.h"
#include "events/missions/MissionInfo.h"

// Brings the tiles of a list in line with the missions: those that stay are filled again, the others leave by `remove`.
template <class Tile, class Fill, class Remove>
void MatchTiles(List<Ref<Tile>>& tiles, const List<Ptr<MissionInfo>>& missions, const Ref<SceneObject>& prefab,
    const Ref<SceneObject>& grid, Fill fill, Remove remove)
{
    List<Ref<Tile>> matched;
    for (const Ptr<MissionInfo>& mission : missions) {
        const int place = tiles.FindIndex([&](const Ref<Tile>& tile) { return tile && tile->mission()->ID == mission->ID; });
        const bool isNew = place < 0;
        Ref<Tile> tile = isNew ? Instantiate(prefab, grid)->template GetComponent<Tile>() : tiles[size_t(place)];
        if (!isNew) tiles[size_t(place)] = nullptr;
        fill(*tile, mission, isNew);
        matched.Add(tile);
    }
    for (const Ref<Tile>& tile : tiles)
        if (tile) remove(*tile);
    for (const Ref<Tile>& tile : matched) tile->GetObject().SetAsLastSibling();
    tiles = std::move(matched);
}
