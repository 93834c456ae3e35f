#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"
#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"

class AudioClip;
class Graphic;
class Image;
class MoveTileCell;
class MoveTileSection;
class MoveTileScript;
class Text;

// A row in lists of moves: name with level, what it does, its cost, and its card.
class MoveInfoTileScript : public Component {
    COMPONENT(MoveInfoTileScript, Component)
public:
    void Populate(const Ptr<MoveTileCell>& cell, bool showUpgradeReady); // shown from the next frame on
    Ptr<AbilityItem> GetAbility() const;
    const Ref<Text>& MoveDescription() const { return MoveDesc; }
    const Ref<MoveTileScript>& MoveTile() const { return moveTile; }
    const Ptr<MoveTileCell>& Cell() const { return cell; }
    void SetCell(const Ptr<MoveTileCell>& newCell);
    void OnButtonClick();
    void RefreshTorvoQuestBadgesUI();

    bool EquipOverride = false; // looks like an equipped one

protected:
    Ref<Text> MoveDesc;
    Ref<MoveTileScript> moveTile;
    Ptr<MoveTileCell> cell;
};

class MoveInfoSectionScript : public Component {
    COMPONENT(MoveInfoSectionScript, Component)
public:
    void Populate(const MoveTileSection& section);

    Ref<Text> sectionName;
};
