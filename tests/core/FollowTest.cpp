#include "core/Follow.h"
#include "engine/scene/Instantiate.h"
#include "tests/support/TestRun.h"

static Event<std::string> s_news;
static std::string s_story;

class Listener : public Component {
    COMPONENT(Listener, Component)
public:
    void OnEnabled() override
    {
        Follow(this, s_news, &Listener::Hear);
        EverySecond(this, &Listener::Tick);
    }
    void Hear(std::string word) { s_story += word + " "; }
    void Tick() { s_story += "tick "; }
};
DESCRIBE(Listener) {}

TEST(Follow, LastsOnlyWhileTheObjectIsOn)
{
    TestRun run;
    const auto story = [] { return std::exchange(s_story, ""); };
    SceneObject& object = SceneObject::Make("listener");
    object.AddComponent<Listener>();
    s_news("one");
    EXPECT_EQ(story(), "tick one ");
    run.Seconds(2.1);
    EXPECT_EQ(story(), "tick tick ");
    object.SetActive(false);
    s_news("nobody");
    run.Seconds(2);
    EXPECT_EQ(story(), "");
    object.SetActive(true);
    s_news("two");
    EXPECT_EQ(story(), "tick two "); // once, not once for each time that it was switched on
    DestroyNow(&object);
    EXPECT_FALSE(s_news.HasListeners());
}
