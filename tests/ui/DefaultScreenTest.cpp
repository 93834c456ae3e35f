// A screen without a template file must open, show their data, be pressed and close all the same.
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Text.h"
#include "tests/support/ScreenTest.h"
#include "ui/stack/UIScreen.h"
#include "ui/tweens/UITweenController.h"

class UnwrittenScreen : public BaseUIScreen {
    COMPONENT(UnwrittenScreen, BaseUIScreen)
public:
    Ref<UITweenController> glowTween;
    Ref<Text> priceText;
};
// The loaded object is filled from these described fields, which is why priceText and glowTween
// are expected although no test code assigns them.
DESCRIBE(UnwrittenScreen) { FIELDS(glowTween, priceText) }

class DefaultScreenTest : public ScreenTest {};

TEST_F(DefaultScreenTest, EachTweenEndsAndSaysSo)
{
    Ref<UnwrittenScreen> screen = Instantiate(Template::Load("Prefabs/UnwrittenScreen"), canvas)->GetComponent<UnwrittenScreen>();
    Frames(2);
    ASSERT_TRUE(screen->priceText);
    // The first two tweens belong to the base screen and the third to this one.
    for (const Ref<UITweenController>& tween : {screen->IntroTween, screen->OutroTween, screen->glowTween}) {
        ASSERT_TRUE(tween);
        int ended = 0;
        tween->PlayWithCallback([&ended] { ended++; });
        // Half a second must be enough for each, and the callback must have come exactly once.
        Seconds(0.5);
        EXPECT_EQ(ended, 1) << tween->GetObject().GetPath();
    }
}
