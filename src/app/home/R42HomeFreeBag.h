#pragma once
#include "engine/scene/Component.h"

class Animator;
class Any;
class Image;
class MiniTimer;
class PlayerLeagueManager;
class Sprite;

// The bag that each league gives away once a day.
class R42HomeFreeBag : public Component {
    COMPONENT(R42HomeFreeBag, Component)
public:
    void UpdateFreebagState();
    void OnClickFreeBag();
    const std::string& BagID() const { return freebagID; }

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDestroyed() override;

private:
    void OnShowHomeScreen(const Any& shown);
    void OnLeagueDataUpdated();
    void StartTimer();

    Ref<SceneObject> FreebagObject, ClaimableVFX, ClaimableText;
    Ref<Animator> ClaimableAnimator;
    Ptr<Sprite> NormalStateSprite, ClaimableStateSprite;
    Ref<Image> FreeBagImage;
    Ref<MiniTimer> miniTimer;
    Ptr<PlayerLeagueManager> playerLeagueManager;
    bool isClaimable = false;
    std::string freebagID;
};
