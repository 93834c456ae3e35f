#pragma once
#include "engine/core/List.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class Image;
class Text;
class WrestlerTileScript;

// Who a superstar is: the story, the strength with each gem, and the class, era and stable.
class RosterSuperstarFullViewDetailsController : public UIScreen {
    COMPONENT(RosterSuperstarFullViewDetailsController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override; // "wrestler"; else the player's current one
    void OnClickBack() { Back(); }
    void OnClickPoster();
    void ToggleEraInformation();

private:
    Ptr<WrestlerItem> mWrestler;
    Ref<Text> mTextDetailName, mTextDetailSubTitle, mTextBio, mTextClass, mTextEra;
    Ref<Image> mImageClass, mImageEra;
    Ref<WrestlerTileScript> mWrestlerTile;
    List<Ref<Text>> mTextStats; // black, red, blue, green, yellow, purple
    Ref<SceneObject> EraAndStableParent, EraAndStableTileGrid, EraAndStableTilePrefab;
};
