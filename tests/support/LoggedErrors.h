#pragma once

#include "engine/core/Log.h"

// The errors logged while this lives.
class LoggedErrors {
public:
    LoggedErrors()
        : id_(engine::log::AddListener([this](engine::LogLevel level, std::string_view text) {
              if (level == engine::LogLevel::Error) texts.emplace_back(text);
          })) {}
    ~LoggedErrors() { engine::log::RemoveListener(id_); }

    std::vector<std::string> texts;

private:
    int id_;
};
