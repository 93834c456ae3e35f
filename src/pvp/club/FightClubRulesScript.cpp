// How fight cards work. Words and diagrams stand in the template.
#include "core/OptionalFields.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/ui/Image.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIScreen.h"

class FightClubRulesScript : public UIScreen {
    COMPONENT(FightClubRulesScript, UIScreen)
public:
    void Setup() override
    {
        if (graySilhouette) graySilhouette->SetColor(grayColor);
        for (const Ref<Image>& superstar : greenSilhouettes) superstar->SetColor(greenColor);
    }

private:
    Ref<Image> graySilhouette;         // who is out
    List<Ref<Image>> greenSilhouettes; // who can fight on
    Color grayColor, greenColor;
};

static const ScreenFacts s_facts(
    "frontEnd_fight_card_rules", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(FightClubRulesScript)
{
    TEMPLATE("Prefabs/frontEnd_fight_card_rules");
    OPTIONAL_FIELDS(graySilhouette, greenSilhouettes, grayColor, greenColor)
}
