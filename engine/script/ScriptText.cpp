/*
 * Turns script text into a tree of lines, each split into words. ReadScriptBlock calls itself for
 * each line that opens a block, and all levels share one position in the text, so the outer level
 * goes on after the inner `end`. Blank lines and comment lines are dropped but still count in the
 * line numbers.
 */
#include "engine/script/ScriptText.h"

#include <stdexcept>

#include "engine/core/Text.h"

namespace engine {

std::vector<std::string> ScriptWordsOf(const std::string& line) {
    const auto isSpace = [](char letter) { return letter == ' ' || letter == '\t' || letter == '\r'; };
    std::vector<std::string> words;
    for (size_t i = 0; i < line.size();) {
        if (isSpace(line[i])) {
            ++i;
            continue;
        }
        // A # starts a comment only where a word would begin, so `a#b` stays one word.
        if (line[i] == '#') break;
        std::string word;
        // Quotes only switch the splitting off and on and are not kept: `"a b"c` gives the single
        // word `a bc`, and `""` gives an empty word.
        for (bool quoted = false; i < line.size() && (quoted || !isSpace(line[i])); ++i) {
            if (line[i] == '"')
                quoted = !quoted;
            else
                word += line[i];
        }
        words.push_back(std::move(word));
    }
    return words;
}

namespace {

bool OpensBlock(const std::string& command) { return command == "repeat" || command == "if" || command == "pick"; }

/// Reads the lines of the block that `opener` began, up to its `end`. Without an opener it reads the whole text.
std::vector<ScriptLine> ReadScriptBlock(const std::vector<std::string>& lines, size_t& next, const std::string& file,
                                        const ScriptLine* opener, int depth = 0) {
    constexpr int DEEPEST = 50;
    // The whole text is depth 0, so `opener` is set whenever this limit is passed.
    if (depth > DEEPEST) throw std::runtime_error(opener->Place() + ": blocks lie too deep in each other");
    std::vector<ScriptLine> block;
    while (next < lines.size()) {
        ScriptLine line{file, int(next) + 1, Trim(lines[next]), ScriptWordsOf(lines[next]), {}};
        ++next;
        if (line.words.empty()) continue;
        if (line.words[0] == "end") {
            if (!opener) throw std::runtime_error(line.Place() + ": 'end' closes nothing");
            return block;
        }
        if (OpensBlock(line.words[0])) line.block = ReadScriptBlock(lines, next, file, &line, depth + 1);
        block.push_back(std::move(line));
    }
    if (opener) throw std::runtime_error(opener->Place() + ": '" + opener->words[0] + "' has no 'end'");
    return block;
}

}  // namespace

std::vector<ScriptLine> ReadScript(const std::string& text, const std::string& file) {
    size_t next = 0;
    return ReadScriptBlock(Split(text, '\n'), next, file, nullptr);
}

}  // namespace engine
