#include "engine/core/Bus.h"

#include "engine/core/ClassInfo.h"
#include "engine/core/DelayedCalls.h"
#include "tests/support/TestRun.h"

namespace {
struct Radio : Object {
    COMPONENT(Radio, Object)
public:
    void Hear(const BusMessage& message) { log += message.key + std::to_string(message.data.Get<int>()) + " "; }
    void HearOnce(const BusMessage& message)
    {
        Bus::Remove("a", Bind(this, &Radio::HearOnce));
        Bus::Add("a", Bind(this, &Radio::Hear)); // hears this very message
        log += "once ";
    }
    void Tick() { log += "tick "; }
    void StopTicking() { CancelInvoke(this, "Tick"); }
    std::string log;
};
DESCRIBE(Radio) { OPERATIONS(Tick, StopTicking) }

struct BusTest : EngineTest {
    ~BusTest() override { Bus::Clear(); }
};
}

TEST_F(BusTest, DeliversInsideTheCallOrLater)
{
    auto radio = std::make_unique<Radio>();
    Bus::Add("a", Bind(radio.get(), &Radio::HearOnce));
    Bus::Send(nullptr, "a", 1);
    EXPECT_EQ(radio->log, "once a1 ");
    Bus::Send(nullptr, "a", 3, 0.2f);
    Bus::Send(nullptr, "a", 2, 0.1f);
    Bus::Send(nullptr, "b", 9);
    Frames(5);
    EXPECT_EQ(radio->log, "once a1 ");
    Frames(1);
    EXPECT_EQ(radio->log, "once a1 a2 ");
    Frames(6);
    EXPECT_EQ(radio->log, "once a1 a2 a3 ");

    ExpectError("holds");
    Bus::Send(nullptr, "a", "text");
    radio = nullptr;
    Bus::Send(nullptr, "a", 4);
}

TEST_F(BusTest, OperationsAreCalledLaterByName)
{
    auto radio = std::make_unique<Radio>();
    Invoke(radio.get(), "Tick", 0);
    EXPECT_EQ(radio->log, "");
    Frames(1);
    EXPECT_EQ(radio->log, "tick ");
    EXPECT_FALSE(IsInvoking(radio.get()));

    Invoke(radio.get(), "Tick", 0.1f, 0.05f);
    Invoke(radio.get(), "StopTicking", 0.17f);
    EXPECT_TRUE(IsInvoking(radio.get(), "Tick"));
    Frames(30);
    EXPECT_EQ(radio->log, "tick tick tick ");
    EXPECT_FALSE(IsInvoking(radio.get(), "Tick"));

    Invoke(radio.get(), "Tick", 0.1f);
    radio = nullptr;
    Frames(10);
}
