#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Animator;
class AudioClip;
class Image;
class RosterSuperstarTrainersController;
class Text;
class UITweenController;
class WrestlerTileScript;

// The place for a superstar's mentor. It opens by stars, tier and the player's league.
class RosterSuperstarMentorTileController : public Component {
    COMPONENT(RosterSuperstarMentorTileController, Component)
public:
    ENUM_IN_CLASS(State, Unlock = 0, Locked)

    void Populate(const Ref<RosterSuperstarTrainersController>& tab);
    void TriggerAmin();  // opens it before the player's eyes
    void OnTrggerAnim(); // by that animation
    void OnClickEquipMentor();
    State state() const { return m_State; }

    // Parts of the template
    Ref<SceneObject> lockedIcon, unlockIcon, objUnlockMentor, BtnTapClickMentor, WrestlerTileRoot, wrestlerTilePrefab, newFlagAnim,
        replaceMentorPopupPos, contextMenuPrefab, rarityIcon, leagueIcon, iconLockLeague;
    List<Ref<Image>> rarityStars;
    Ref<Text> TxtUnlockMentor, txtLeague;
    Ptr<AudioClip> SFXCountDown;
    Ref<UITweenController> unlockTween, dismissTween;

private:
    void ShowState(State state);
    void ShowMentor();
    void OnMentorChanged(); // the figures below count him, too
    Routine Unlock();
    void ShowRequiredStars();
    void OpenMenu();
    void Manage();
    void Equip(bool isFirst);
    void AskToRemove();
    void Remove();

    Ref<RosterSuperstarTrainersController> rosterSuperstar;
    Ptr<WrestlerItem> wrestlerItem, mentorItem;
    Ref<WrestlerTileScript> mTile;
    State m_State = State::Locked;
    int unlockStar = 0;
    WrestlerTier unlockTier = WrestlerTier(0);
    bool m_hasLeague = false, m_hasStars = false;
};
