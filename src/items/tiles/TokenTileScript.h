#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

class Image;
class Text;
class TokenData;
class UITweenController;
class ZQXText;

// An evolution token, and how many.
class TokenTileScript : public Component {
    COMPONENT(TokenTileScript, Component)
public:
    ENUM_IN_CLASS(TokenTileMode, RosterEvoPanel = 0, DisplayOnly)

    void Populate(const Ptr<TokenData>& token);
    void Populate(const Ptr<TokenData>& token, int count);
    void PlayConsumeTween();
    void SetGrayoutImage(bool notEnough);
    void SetActiveAmountValue(bool shown);
    void OnClickTokenTile();
    void ShowItemPopup(Ref<TokenTileScript> tile);
    void RefreshOverlayAll(); // of the poster tiles beside it
    void RefreshOverlay() {}  // a token has no overlays of its own
    void ClearOverlays() {}

    Ref<UITweenController> ConsumeTween;
    TokenTileMode TileMode = TokenTileMode::DisplayOnly;
    Ptr<TokenData> Token;
    Ref<Image> TokenIcon, BackgroundFrame;
    Ref<SceneObject> StackParent;
    Ref<Text> StackCount;
    Ref<SceneObject> NotEnoughGroup;
    Ref<Image> NotEnoughImage;
    Ref<ZQXText> Amount;
    int stackCount = 0;
    Callback<Ref<TokenTileScript>> OnClickCallback;
};
