#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class ChapterData;
class FactionFeudData;
class FightCard;
class Image;

// The colours and pictures of a fight card or a feud. Its pictures may be missing.
struct FightCardTheme {
    static FightCardTheme Of(const FightCard& card);
    static FightCardTheme Of(const FactionFeudData& feud);

    Color primary1, primary2, secondary1, secondary2;
    std::string BattleHubImageOTA, CardHubImageOTA; // paths
    std::string skyline;
};

// Dresses a screen or tile in them. The template says what takes which colour.
class FightCardLook : public Component {
    COMPONENT(FightCardLook, Component)
public:
    void Show(const FightCardTheme& theme);
    void Show(const FightCard& card) { Show(FightCardTheme::Of(card)); }

    List<Ref<Image>> BGColor1Images, BGColor2Images, AccentColor1Images, AccentColor2Images;
    List<Ref<Image>> DarkFadeImages;  // a dark shade of the colour that they have
    Ref<Image> OTALogo, tilingBorder; // hidden without a picture
    Ref<Image> skylineImage;
};
