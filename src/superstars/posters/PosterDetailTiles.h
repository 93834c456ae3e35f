#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Image;
class LinkBonusItem;
class SkinBoostsData;
class Text;
class UITweenController;
enum class SkinStackType : int;

// A group by which superstars are linked, and what it brings them.
class LinkInfoTileScript : public Component {
    COMPONENT(LinkInfoTileScript, Component)
public:
    void Populate(std::string_view nameKey, std::string_view descriptionKey, const std::string& iconPath); // what is empty stays

    Ref<Text> LinkName, LinkDesc;
    Ref<Image> LinkIcon;
};

// The link that a team has just now; a tap explains it.
class LinkBonusTileScript : public Component {
    COMPONENT(LinkBonusTileScript, Component)
public:
    void PopulateData(const Ptr<LinkBonusItem>& link);
    void OnClickShowDesc();

    Ref<Text> NameText, DescriptionText;
    Ref<Image> LogoImage;
    Ref<UITweenController> ShowDescriptionTween, HideDescriptionTween;
    bool DescriptionShowing = false;
};

// A look of the superstar, with a mark while it is locked or new.
class PosterSkinTileScript : public Component {
    COMPONENT(PosterSkinTileScript, Component)
public:
    void Populate(const Ptr<WrestlerItem>& superstar, const Ptr<SkinVisualData>& visual);
    void UpdateSkinStack(SkinStackType stackType);

    void OnDestroyed() override;

    Ref<Image> skinImage;
    Ref<SceneObject> lockIcon, stackIcon;
    Ref<Text> stackLabel;
    Ptr<SkinVisualData> skinVisual;

private:
    void StopListening();

    int skinImageLoadId = 0;
    std::string m_listensTo; // the skin's id
};

// What those get who own so many looks.
class PosterSkinBoostTileScript : public Component {
    COMPONENT(PosterSkinBoostTileScript, Component)
public:
    void Populate(const Ptr<WrestlerItem>& superstar, const SkinBoostsData& boost);

    Ref<Text> BoostLabel;
    Color IncompleteColor, CompleteColor;
};
