#pragma once

#include "engine/core/Log.h"

// Collects the errors that are logged while this object exists, or all messages from level `lowest` on.
class LoggedErrors {
public:
    explicit LoggedErrors(engine::LogLevel lowest = engine::LogLevel::Error)
        : id_(engine::log::AddListener([this, lowest](engine::LogLevel level, std::string_view text) {
              if (level >= lowest) texts.emplace_back(text);
          })) {}
    ~LoggedErrors() { engine::log::RemoveListener(id_); }

    std::vector<std::string> texts;

private:
    int id_;
};
