#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Image;
class MapCylinderNodeScript;
class QuestData;

// What floats above a quest of the map, on the canvas over it, and follows it.
class MapNodeTile : public Component {
    COMPONENT(MapNodeTile, Component)
public:
    void OnAfterAnimation() override;

    Vector2 PortraitOffset{0, 0.7f}, BossOffset{0, 0.7f}; // from the quest, in tenths of the screen's height
    Ref<MapCylinderNodeScript> mMapNodeToAlign;
    bool ShouldFollow = false;

protected:
    // Out of sight until it has found its quest.
    void Follow(const Ref<MapCylinderNodeScript>& node);
    Ptr<QuestData> Quest() const;
    bool IsTicketed() const;
    static void LoadBossTag(const std::string& path, const Ref<Image>& image);
};
