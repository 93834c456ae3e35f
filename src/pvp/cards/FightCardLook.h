#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class ChapterData;
class FactionFeudData;
class FightCard;
class Graphic;
class Image;

// The colours and pictures of a fight card or a feud. Its logo and what lies around its picture may be missing.
struct FightCardTheme {
    static FightCardTheme Of(const FightCard& card);
    static FightCardTheme Of(const FactionFeudData& feud);

    Color primary, primary2, secondary, secondary2;
    std::string logo, edge, picture; // their paths
    std::string skyline = {};        // of the town in which it is fought
};

// Dresses a screen or tile in them. The template says what takes which colour.
class FightCardLook : public Component {
    COMPONENT(FightCardLook, Component)
public:
    void Show(const FightCardTheme& theme);
    void Show(const FightCard& card) { Show(FightCardTheme::Of(card)); }

    List<Ref<Graphic>> BGColor1Images, BGColor2Images, AccentColor1Images, AccentColor2Images; // texts, too
    Ref<Image> OTALogo, OTAEdge;                                                               // hidden without a picture
    Ref<Image> OTAImage, skylineImage;
};
