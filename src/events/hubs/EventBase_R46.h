#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Asset;
class EventsTimer;
class ICSSTour_R44;
class Image;
class Text;
class UICSSBonusIconBattleHub_R44;

// A tile for something that is on: picture, countdown, lock, mark and a row of icons for the contests in which it counts.
class EventBase_R46 : public Component {
    COMPONENT(EventBase_R46, Component)
public:
    virtual void OnFocusScreen() {} // the hub is on top again
    virtual void PostTween() {}     // the hub stands still
    virtual void Hide();            // it is over: it leaves its section, which destroys it
    bool IsLocked() const { return lockPanel && lockPanel->IsActiveItself(); }

    // "Confetti,FFD060,E5484D,FFFFFF": particles by that name above the picture, and their colours. Not on weak devices.
    void PopulateEffect(std::string_view vfxData, const Ref<Image>& picture);

    Callback<const Ref<EventBase_R46>&> leave; // set by its section

    // Parts of the template; each tile has those that it needs
    Ref<Image> tourImage;
    Ref<Text> txtTitle, txtLock;
    Ref<EventsTimer> eventsTimer;
    Ref<SceneObject> lockPanel, badgeObj;
    Ref<SceneObject> rbeField, rbeEventItemPrefab; // a RBEEventItem
    Ref<UICSSBonusIconBattleHub_R44> cssBonusIcon;

protected:
    void ShowPicture(const std::string& path); // none: as in the template
    // Until it is over, or until something else; what has no end (0) gets no countdown.
    void ShowTime(int64_t seconds, Callback<> done = nullptr);
    void ShowLock(bool isLocked, const std::string& reason);
    void ShowLeagueLock(bool isLocked, int league);
    bool RefusesTap(); // locked: then the padlock shakes
    void ShowContests(const List<std::string>& ids);
    void ShowContestSuperstars(const List<ICSSTour_R44*>& tours); // contests whose superstars bring a bonus there

private:
    void OnEffectLoaded(const Ptr<Asset>& effect);

    Ref<Image> m_effectPlace;
    List<std::string> m_effectColors;
};
