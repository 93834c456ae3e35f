#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "items/posters/MomentPosterFilterType.h"
#include "superstars/Forward.h"

class AudioClip;
class LayoutElement;
class MomentPosterDetailController_R57;
class MomentPosterItem;
class MomentPosterTileScript_R57;
class Text;
class WrestlerTileScript;

// The first tab of a moment poster: its boosts, the superstars that it needs, and the way to its neighbours.
class InfoDetailTabController_R57 : public Component {
    COMPONENT(InfoDetailTabController_R57, Component)
public:
    // With `activeBtnMax` it shows what the poster could become.
    void Populate(const std::string& posterItemId, const Ref<MomentPosterDetailController_R57>& detail, MomentPosterFilterType, bool,
        const Ptr<WrestlerItem>& superstar, bool activeBtnMax);

    void OnClickNextSS() { LeafThrough(1); }
    void OnClickPrevSS() { LeafThrough(-1); }
    void OnClickViewMax();
    void OnClickUpSellPopup(); // where to find its tokens
    void OnClickToolTipBoost();
    void OnClickToolTipRequiredSS();
    void OnClickToolTipMomentPoster();

    Routine ShowEvolvePosterVFX(); // its superstars have earned it a star
    void SetActiveBlockActionButton(bool active);

    // Parts of the template
    Ref<SceneObject> posterAnchor, posterTemplate;
    Ref<SceneObject> boostAnchor, boostTemplate;
    Ref<SceneObject> superstarAnchor, superstarTemplate;
    Ref<LayoutElement> superstarArea;
    Ref<SceneObject> tokenLayout, requiredLayout, boostTarget, superstarTarget, posterTarget;
    Ref<SceneObject> levelUpAnchor, blocker, arrows, viewMaxButton, viewMaxOn, viewMaxOff;
    List<Ref<SceneObject>> maxAnchors; // of three effects
    Ref<Text> requiredText, nameText;
    Ptr<AudioClip> evolveStartSound, evolveFlashSound;

private:
    void ShowMaxButton(bool isOn);
    void ShowBoosts();
    void ShowSuperstars();
    void ShowState();
    void NoteAsSeen();
    List<Ptr<MomentPosterItem>> GetListPoster() const;
    void LeafThrough(int step);

    Ptr<MomentPosterItem> momentPosterItem; // or a preview of it
    Ref<MomentPosterDetailController_R57> detailController_R57;
    Ref<MomentPosterTileScript_R57> m_tile;
    Ptr<WrestlerItem> specificWrestler;
    List<Ref<WrestlerTileScript>> lstWrestlerTile;
    bool isActiveButtonMax = false;
    std::string posterId; // of the real one
    bool m_wasLocked = false;
};
