#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Image;
class UITweenController;

// A small card of a move, which can be chosen.
class MoveMiniTileScript : public Component {
    COMPONENT(MoveMiniTileScript, Component)
public:
    using OnClickDelegate = Callback<Ref<MoveMiniTileScript>>;

    void Populate(const Ptr<AbilityItem>& move);
    const Ptr<AbilityItem>& GetAbility() const { return mAbility; }
    void OnClick();
    bool IsSelected() const { return mSelected; }
    void SetSelectStatus(bool selected);
    void SetLockedStatus(bool locked);
    bool EquipStatus() const { return mEquip; }
    void SetEquipStatus(bool equipped);
    void SetOnClickCallback(OnClickDelegate callback) { OnClickRefresh = std::move(callback); }
    void PlayUpgradeTween();
    void PlayUnlockTween();
    void RefreshOverlay();

    void OnFirstFrame() override { RefreshOverlay(); }

    std::string LockedDescription;
    OnClickDelegate OnClickRefresh;
    Ref<UITweenController> UpgradeTween, UnlockTween;
    Ref<SceneObject> Highlight, Equip, LockedGroup;
    Ref<Image> mImage, mAbilityIcon, mMoveImage; // frame, icon, colour

private:
    Ptr<AbilityItem> mAbility;
    bool mSelected = false, mEquip = false;
};
