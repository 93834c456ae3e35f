#pragma once
#include "campaign/map/MapPath.h"
#include "factions/invasion/InvasionMapNodeStateData.h"

#include <array>

class ClipPlayer;
class InvasionMapCylinderController_r28;
class InvasionMapSlotTileScript_r28;

// A node on the map of a city: its look, the ways that lead on, the tile above it, and taps.
class InvasionMapCylinderNodeScript_r28 : public Component {
    COMPONENT(InvasionMapCylinderNodeScript_r28, Component)
public:
    void Populate(const Ptr<InvasionMapNodeStateData>& state);              // once the whole map is there
    void DidChangeMapNodeState(const Ptr<InvasionMapNodeStateData>& state); // none: the same one has changed
    void OnClickQuestNode(bool isAutoSelecting, bool shouldRotateCylinder);
    void RefreshLineStatus();
    void RefreshQuestSelectedStatus();
    Vector2 GetProjectedUIPos() const; // in pixels of the screen
    void RemoveDependencies();         // its lines and its tile

    void OnFrame() override;

    static inline Ref<InvasionMapCylinderNodeScript_r28> ClickedTile; // the chosen one

    Ptr<InvasionCityLayoutData_r28> InvasionCityMapData;
    const InvasionMapNodeData_r28* InvasionMapNodeData = nullptr; // its row of that layout
    Ptr<InvasionMapNodeStateData> InvasionMapNodeState;           // may be none

    // Parts of the template
    List<Ref<SceneObject>> ObjectsToEnableWhenUnlocked, ObjectsToEnableWhenSelected, ObjectsToEnableWhenCleared;

private:
    bool CanBeAttacked() const;
    void UpdateNodeUI();
    void DrawInvasionLine();
    List<Ref<SceneObject>> GetAllInvasionGridNodesUntilNextQuest(const std::string& first) const;
    void ShowInfo();

    Ref<InvasionMapCylinderController_r28> m_map;
    std::array<MapPath, 2> m_paths;
    Ref<InvasionMapSlotTileScript_r28> StarScript; // the tile
};
