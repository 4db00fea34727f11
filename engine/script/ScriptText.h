#pragma once
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// One line of a script. When it opens a block, the block's lines are stored with it.
struct ScriptLine {
    std::string file;
    int number = 0;
    std::string text;
    std::vector<std::string> words;
    std::vector<ScriptLine> block;

    std::string Place() const { return file + ":" + std::to_string(number); }
};

/// Splits a line at spaces. "Text in quotes" is one word, and everything after # is ignored.
std::vector<std::string> ScriptWordsOf(const std::string& line);

/// Throws std::runtime_error with file and line when a block is not closed or closes nothing.
std::vector<ScriptLine> ReadScript(const std::string& text, const std::string& file);

}  // namespace engine
