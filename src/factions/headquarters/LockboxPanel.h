#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "factions/headquarters/LockboxJobManagerR23.h"

class Image;
class Slider;
class Text;
struct FactionHeadOfficeLockboxData;

// How far a faction has got with its lockbox, and what comes next. The head office and the faction's page share it.
class LockboxPanel : public Component {
    COMPONENT(LockboxPanel, Component)
public:
    using Lockbox = Ptr<LockboxJobManagerR23::CurrentLockBoxData>; // none: there is none now

    void Reset(); // for another faction, or when it is opened again
    // The player's faction: its points count from 0 again when the next lockbox begins.
    void Show(const Lockbox& lockbox, int points, FactionHeadOfficeLockboxData& own);
    void ShowOthers(const Lockbox& lockbox, const Ptr<FactionLockBoxInfoData>& row, int points);
    void ClimbTo(const Lockbox& lockbox, int from, int to);   // new points come in, tier by tier
    void Celebrate(const Lockbox& lockbox, int from, int to); // the same at greater length, as the head office does it
    bool IsClimbing() const { return m_isClimbing; }

private:
    void ShowMessage(const char* message, const char* description, bool hasBag);
    void ShowProgress(const FactionLockBoxInfoData& row, int points);
    void ShowTimer(const char* title, const DateTime& end);
    void ShowBag(const FactionLockBoxInfoData& row, int tier);
    void ShowFullBar();
    void ShowPicture(const FactionLockBoxInfoData& row);
    Routine Climb(Lockbox lockbox, int from, int to);
    Routine Festival(Lockbox lockbox, int from, int to);
    Routine Turn(std::string text); // the words on the bar
    Routine PassTier(Lockbox lockbox, int tier, float secondsOfFilling);
    Routine ReachLastTier(Lockbox lockbox);

    Ref<SceneObject> activeState, inactiveState, objCoolDown, objBagIcon, lockboxCollection;
    Ref<Text> coolDownTitle, coolDownValue, tierValue, pointValue, lblInactiveMsg, lblInactiveDesc;
    Ref<Image> grabBagIcon, lockboxIcon;
    Ref<Slider> pointSlider;
    Color progressValueHighlight; // of points that have just come in

    LockBoxState m_lastState = LockBoxState::NONE;
    bool m_isNewLockbox = false; // the one before was opened here, or has ended
    bool m_isClimbing = false;

    static constexpr Vector3 kUsual{1, 1, 1}, kLarge{1.5f, 1.5f, 1}; // the bag, as long as it waits and once it is ready
};
