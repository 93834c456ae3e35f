#pragma once
#include "engine/core/Promise.h"
#include "engine/core/Value.h"

// All templates that something names, made before it needs them: a thread reads their files, then each frame makes a few of them.
class TemplatesAhead : public Shared {
public:
    explicit TemplatesAhead(const Value& from);
    ~TemplatesAhead();
    // False when all are there.
    bool MakeNext();
    float GetProgress() const;

private:
    struct Files;
    Promise<std::shared_ptr<Files>> m_read;
    size_t m_made = 0;
};
