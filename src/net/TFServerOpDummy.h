#pragma once
#include "net/TFServerOp.h"

// Stands where no request is needed: it has succeeded before it began.
class TFServerOpDummy : public TFServerOp {
public:
    void Execute() override { m_lost = nullptr; }
    bool Completed() const override { return true; }
    bool Succeeded() const override { return true; }
    int Status() const override { return 200; }
    const std::string& Response() const override { return m_response; }

private:
    std::string m_response;
};
