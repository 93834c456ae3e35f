#pragma once
#include "ui/stack/UIScreen.h"

class AllianceLogoData;
class AudioClip;
class Button;
class FactionChooseLogoController;
class Image;
class Text;

// An emblem among the others.
class FactionLogoTileController : public Component {
    COMPONENT(FactionLogoTileController, Component)
public:
    void Populate(const Ptr<AllianceLogoData>& logo, const Ref<FactionChooseLogoController>& chooser);
    void SetSelected(bool isSelected);
    void OnClickTile();
    const Ptr<AllianceLogoData>& GetLogo() const { return logoData; }

private:
    Ptr<AllianceLogoData> logoData;
    Ref<FactionChooseLogoController> m_chooser;
    Ref<Image> logoImage;
    Ref<SceneObject> selected, lock;
};

// All emblems, to choose one for a faction. Parameters: "logoData", the present one; "chooseLogoCallback", which gets the chosen one.
class FactionChooseLogoController : public UIScreen {
    COMPONENT(FactionChooseLogoController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Select(const Ref<FactionLogoTileController>& tile);
    void OnClickBuy();
    void OnClickConfirm();

private:
    void ShowPicked();
    void Purchase();

    Callback<const Ptr<AllianceLogoData>&> OnSelectLogo;
    Ref<FactionLogoTileController> selectedTile;
    Ptr<AllianceLogoData> m_picked; // may be none
    Ptr<AudioClip> clickSound;
    Ref<Text> logoName, lockedText;
    Ref<Image> logoImage, currencyIcon;
    Ref<SceneObject> tileParent, tileTemplate;
    Ref<Button> buyButton, useButton;
    Ref<Text> costLabel;
};
