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
    void Populate(const Ptr<MoveTileCell>& cell, bool showUpgradeReady); // at once, so that a list can measure it
    Ptr<AbilityItem> GetAbility() const;
    const Ref<Text>& MoveDescription() const { return MoveDesc; }
    const Ref<MoveTileScript>& MoveTile() const { return moveTile; }
    const Ptr<MoveTileCell>& Cell() const { return cell; }
    void SetCell(const Ptr<MoveTileCell>& newCell);
    void OnButtonClick();
    void RefreshTorvoQuestBadgesUI();

    void OnEnabled() override;

    bool EquipOverride = false; // looks like an equipped one

    // Parts of the template
    Ref<Text> MoveName, MoveDesc, MoveCost;
    Ref<Image> GemIcon, UpgradeProgress; // how far up it is
    List<Ref<SceneObject>> MoveCostObjs, HideOnLocked;
    List<Ref<Graphic>> GreyedOutOnLocked, MoveActiveColorGroup, GreyedOutOnUnlock;
    Color GreyedOutColor{0.5f, 0.5f, 0.5f, 1};
    Ref<SceneObject> MoveTileRoot, MoveTileTemplate, backgroundColor;
    List<std::string> MoveTileGreyedOutOnLocked; // graphics of the card, by name
    TorvoBadgeData mTorvoQuestBadge;
    Ptr<AudioClip> clickSound;

private:
    void MakeCard();
    void Refresh();
    void ShowUnlocked(const AbilityItem& move);
    void ShowLocked();
    void ShowProgress(const AbilityItem* move); // none: it can't grow yet
    void ShowPreview(AbilityItem& move);
    Routine AddMaxLevel();

    Ref<MoveTileScript> moveTile;
    Ptr<MoveTileCell> cell;
    RoutineHandle cellUpdateRoutine;
    bool showUpgradeReady = true;
};

// The heading of a section.
class MoveInfoSectionScript : public Component {
    COMPONENT(MoveInfoSectionScript, Component)
public:
    void Populate(const MoveTileSection& section);

    Ref<Text> sectionName;
};
