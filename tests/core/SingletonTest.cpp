#include "core/Singleton.h"
#include "battle/session/BattleMessages.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "tests/support/TestRun.h"

namespace {
class Referee : public Singleton<Referee> {
    COMPONENT(Referee, Singleton<Referee>)
public:
    void OnCount(const BusMessage& message) { counted += message.data.Get<int>(0); }
    void OnOther(const BusMessage&) { ++others; }
    int counted = 0, others = 0;
};
DESCRIBE(Referee) {}

class Announcer : public SpindleSingleton<Announcer> {
    COMPONENT(Announcer, SpindleSingleton<Announcer>)
};
DESCRIBE(Announcer) {}

class Bell : public ZQXSingleton<Bell> {
    COMPONENT(Bell, ZQXSingleton<Bell>)
};
DESCRIBE(Bell) {}

class Gong : public Bell {
    COMPONENT(Gong, Bell)
};
DESCRIBE(Gong) {}
}

TEST(Singletons, AreFoundOrMade)
{
    TestRun run;
    EXPECT_FALSE(Referee::Instance());
    Referee& first = SceneObject::Make("first").AddComponent<Referee>();
    SceneObject& second = SceneObject::Make("second");
    second.AddComponent<Referee>();
    DestroyNow(second);
    EXPECT_EQ(Referee::Instance().get(), &first);
    DestroyNow(first.GetObject());
    EXPECT_FALSE(Referee::HasInstance());

    EXPECT_FALSE(Announcer::HasInstance());
    EXPECT_EQ(Announcer::Instance()->GetObject().GetName(), "Announcer (Singleton)");
    DestroyNow(Announcer::Instance()->GetObject());
    EXPECT_FALSE(Announcer::HasInstance());
    EXPECT_TRUE(Announcer::Instance());

    EXPECT_FALSE(Bell::GetInstance(false));
    EXPECT_EQ(Bell::Instance()->GetObject().GetPath(), "/ZQXSingletonParent/AutomaticallyCreatedBell");
    EXPECT_EQ(Bell::Instance()->GetTransform().GetPosition(), Vector3(999999, 999999, 999999));
}

TEST(Singletons, MayBeOfADerivedClass)
{
    TestRun run;
    Bell& plain = SceneObject::Make("plain").AddComponent<Bell>();
    SceneObject::Make("spare").AddComponent<Bell>();
    Gong& gong = SceneObject::Make("gong").AddComponent<Gong>();
    DestroyNow(plain);
    EXPECT_EQ(Bell::GetInstance(false, &ClassOf<Gong>()).get(), &gong);
    DestroyNow(gong);
    EXPECT_EQ(Bell::GetInstance(true, &ClassOf<Gong>(), false)->GetObject().GetPath(), "/AutomaticallyCreatedGong");
    DestroyNow(Bell::Instance());
    EXPECT_THROW(Bell::GetInstance(true, &ClassOf<Referee>()), std::bad_cast);
}

TEST(Singletons, TalkOnTheMessageBus)
{
    TestRun run;
    Referee& referee = SceneObject::Make("referee").AddComponent<Referee>();
    referee.AddListener<UserActions>({{UserActions::SwapGems, Bind(&referee, &Referee::OnCount)}});
    referee.AddListener<Steps>({{Steps::StepDone, Bind(&referee, &Referee::OnOther)}});
    referee.AddListener<Steps>({{Steps::InitBattle, Bind(&referee, &Referee::OnOther)}});
    Announcer& announcer = *Announcer::Instance();
    announcer.SendEventMessage(UserActions::SwapGems, 2);
    announcer.SendEventMessage(UserActions::SwapGems, std::string("of another type"));
    EXPECT_EQ(referee.counted, 2);
    announcer.SendEventMessage(Steps::StepDone);
    EXPECT_EQ(referee.others, 1);
    referee.RemoveAllListener();
    announcer.SendEventMessage(Steps::InitBattle);
    EXPECT_EQ(referee.others, 1);
    announcer.SendEventMessage(Steps::StepDone); // of the replaced list: goes with the component
    EXPECT_EQ(referee.others, 2);
    DestroyNow(referee.GetObject());
    announcer.SendEventMessage(Steps::StepDone);
    EXPECT_EQ(referee.others, 2);
}
