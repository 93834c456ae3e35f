#pragma once
#include "engine/scene/Component.h"

class FigurePicture;
class NewbieTorvoQuestTile_R33;

// At home, in place of the next match: the referee points at the quest that comes next.
class NewbieTorvoQuestHomeScreenController_R33 : public Component {
    COMPONENT(NewbieTorvoQuestHomeScreenController_R33, Component)
public:
    void Populate() { RefreshTorvoQuestUI(); }
    void RefreshTorvoQuestUI();
    void RefreshTorvoQuestHomeUI(); // whenever it comes into view

    void OnEnabled() override { RefreshTorvoQuestHomeUI(); }

    Ref<FigurePicture> figure;
    Ref<SceneObject> TorvoQuestTileSpawnPoint;
    Ref<NewbieTorvoQuestTile_R33> tilePrefab;

private:
    Ref<NewbieTorvoQuestTile_R33> mTorvoQuestTileScript;
};
