#pragma once
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// One line of a script, with the lines of its block when it opens one.
struct ScriptLine {
    std::string file;
    int number = 0;
    std::string text;
    std::vector<std::string> words;
    std::vector<ScriptLine> block;

    std::string Place() const { return file + ":" + std::to_string(number); }
};

/// Splits at spaces; "text in quotes" is one word, # begins a remark.
std::vector<std::string> ScriptWordsOf(const std::string& line);

/// Throws std::runtime_error with file and line when a block is not closed or closes nothing.
std::vector<ScriptLine> ReadScript(const std::string& text, const std::string& file);

}  // namespace engine
