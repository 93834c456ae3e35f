#pragma once
#include "factions/chat/FactionMessageTile.h"
#include "superstars/Forward.h"

class Image;
class Text;

// A member shows who trains one of his superstars. A press tells what those do for it.
class FactionTrainerShareTileScript : public FactionMessageTileControllerBase {
    COMPONENT(FactionTrainerShareTileScript, FactionMessageTileControllerBase)
public:
    void PopulateTooltipInfo();

protected:
    void PopulateImpl() override;
    void UpdateImpl() override;

private:
    Ref<Text> userName, timeStamp, titleText;
    Ref<Image> mainSSPortrait;
    List<Ref<Image>> trainerSSPortraits; // by slot
    List<Ref<SceneObject>> lockIcons;    // the same; may be fewer
    Ref<SceneObject> boostInfoTemplate;
    List<Ptr<WrestlerItem>> m_trainers;
};
