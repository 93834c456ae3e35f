#pragma once
#include "campaign/map/TurningMap.h"
#include "factions/invasion/InvasionMapLayoutData_R28.h"

class AudioClip;
class InvasionElementData_R28;
class InvasionMapCylinderNodeScript_r28;
class InvasionMapSlotTileScript_r28;
class Material;

// The map of a city in an invasion: its nodes stand on a ground that the player turns with a finger. There is one map for all
// cities; the screen "frontEnd_invasion_cylinder_r28" shows it.
//
//     if (const Ref<InvasionMapCylinderController_r28> map = InvasionMapCylinderController_r28::Instance()) map->Populate(city);
class InvasionMapCylinderController_r28 : public TurningMap {
    COMPONENT(InvasionMapCylinderController_r28, TurningMap)
public:
    static Ref<InvasionMapCylinderController_r28> Instance(); // made when first asked for; none outside the front end
    static Ref<InvasionMapCylinderController_r28> Existing(); // none before it was made
    void ForceStart();                                        // once

    // ---- The city
    void Populate(const Ptr<InvasionElementData_R28>& city); // without one only the energy
    void CleanMap();
    void CloseInvasionMap();
    void ShowInvasionCylinder(); // it goes while another screen covers it, and stays as it is
    void HideInvasionCylinder();
    void PopulateInvasionEnegryCurreny();

    // ---- Its nodes, by their ids: "0", "1", ...
    Ref<InvasionMapCylinderNodeScript_r28> GetNode(const std::string& nodeId) const { return MapNodeScriptsDict.Get(nodeId); }
    void MoveToSelectNode(int nodeIndex);
    Routine IESelectTheNode(int nodeIndex); // as a tap on it, after a moment
    void RefreshMapVisualForAll();
    void RefreshAllNodesData();
    void RefreshNodeData(const std::string& nodeId);
    void TakeNewState(const Ptr<InvasionElementData_R28>& city); // the server has sent the same city anew
    RoutineHandle StartCylinderMoveAnimation(const Ref<InvasionMapCylinderNodeScript_r28>& node, float seconds); // 0: as the way asks
    PortraitShowStatus IsInvasionNodeVisible(const InvasionMapCylinderNodeScript_r28& node) const;

    // After a battle: to the node, its places, and the next one there to fight for, or the same one again.
    void OpenDefenseDetailInfoPopup(int nodeIndex, bool retry);

    void PlayActiveQuestClickSound() { PlayMapSound(QuestClickSound); }
    void PlayActiveBossClickSound() { PlayMapSound(QuetClickBossSound); }
    void PlayQuestClickSound() { PlayMapSound(QuestSelectSound); }

    void OnFirstFrame() override { ForceStart(); }

    bool NodeSelected = false; // the panel of a node closes: taps wait

    // Parts and settings of the template
    Ref<SceneObject> QuestNodePrefab, CornerNodePrefab;
    Ref<SceneObject> SlotTilePrefab, SlotTileParent; // what floats above a node
    Ptr<Material> BaseLineMaterial;
    float LineWidth = 0.045f, LineSegmentPerMeter = 2;
    Ptr<AudioClip> QuestSelectSound, QuestClickSound, QuetClickBossSound;
    Ref<SceneObject> invasionStateBar, invasionEnergyRoot;

private:
    Routine Load(Ptr<InvasionElementData_R28> city);
    void DoPopulate(const InvasionCityLayoutData_r28& layout, const Ptr<MapThemeData>& theme);
    void MakeNode(const InvasionMapNodeData_r28& row, const MapThemeData& theme);
    Routine ReturnToPlaces(int nodeIndex, bool retry);

    Ptr<InvasionElementData_R28> mInvasionElementData_R28; // that is shown
    Ptr<InvasionCityLayoutData_r28> CurrentCityLayout;     // from which its nodes are
    Map<std::string, Ref<InvasionMapCylinderNodeScript_r28>> MapNodeScriptsDict;
    int SelectedNodeIndex = 0; // to which it turns at first
    bool isStartFuncCalled = false, m_isShown = false;
    RoutineHandle m_load, m_select, m_return;
};
