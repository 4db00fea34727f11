/*
 * Holds a tree of values and converts it from and to JSON text. For reading, the nlohmann parser
 * pulls characters through CountingInput and reports what it finds to NodeBuilder, which hangs
 * nodes into the innermost open container. Both work on one line counter, so nodes and errors know
 * their line. The tree is built aside and moved out after success, so a broken text leaves the
 * caller's node as it was. Writing is done by the recursive AppendNode.
 */
#include "engine/core/Node.h"

#include <cmath>
#include <iterator>
#include <nlohmann/json.hpp>

#include "engine/core/Text.h"

namespace engine {

// Plain widening of 0.1f would hold 0.10000000149011612 instead of 0.1.
Node::Node(float value) : kind(Kind::Float), number(DecimalOf(value)) {}

const char* Node::KindName() const {
    // The order must match Kind, whose value is the index.
    static const char* const names[] = {"null", "true or false", "whole number", "number", "text", "list", "record"};
    return names[int(kind)];
}

bool Node::AsBool(bool fallback) const { return kind == Kind::Bool || kind == Kind::Int ? whole != 0 : fallback; }
int64_t Node::AsInt(int64_t fallback) const {
    if (kind == Kind::Int || kind == Kind::Bool) return whole;
    // The limit lies just below 2^63, from where the conversion would be undefined. NaN fails the
    // comparison too and gives the fallback. Decimals are cut towards zero, so -2.7 gives -2.
    return kind == Kind::Float && std::abs(number) < 9e18 ? int64_t(number) : fallback;
}
double Node::AsNumber(double fallback) const {
    return kind == Kind::Float ? number : kind == Kind::Int || kind == Kind::Bool ? double(whole) : fallback;
}

static const Node& NoNode() {
    // One shared null node lets a failed lookup return a reference, so node["a"]["b"] works even
    // when "a" is missing.
    static const Node none;
    return none;
}

// A negative int index arrives here as a huge size_t and therefore gives null as well.
const Node& Node::operator[](size_t index) const { return index < items.size() ? items[index] : NoNode(); }
const Node* Node::Find(std::string_view key) const {
    for (const Entry& entry : entries)
        if (entry.first == key) return &entry.second;
    return nullptr;
}
const Node& Node::operator[](std::string_view key) const {
    const Node* found = Find(key);
    return found ? *found : NoNode();
}

Node& Node::Add(Node value) {
    if (IsNull()) kind = Kind::List;
    // The returned reference holds only until the list grows again, because the vector may then
    // move its items.
    return items.emplace_back(std::move(value));
}
Node& Node::Set(std::string_view key, Node value) {
    if (IsNull()) kind = Kind::Map;
    // A key that exists keeps its place in the order; its value is replaced together with the
    // value's line.
    for (Entry& entry : entries)
        if (entry.first == key) return entry.second = std::move(value);
    return entries.emplace_back(std::string(key), std::move(value)).second;
}
void Node::Remove(std::string_view key) {
    std::erase_if(entries, [&](const Entry& entry) { return entry.first == key; });
}

namespace {

void AppendQuoted(std::string& out, const std::string& text) {
    out += '"';
    for (const char c : text) {
        switch (c) {
            case '"': out += "\\\""; break;
            case '\\': out += "\\\\"; break;
            case '\n': out += "\\n"; break;
            case '\t': out += "\\t"; break;
            case '\r': out += "\\r"; break;
            default:
                // Without the cast, the bytes of non-ASCII UTF-8 would be negative where char is
                // signed, and would be escaped as control characters.
                if (static_cast<unsigned char>(c) < 0x20) {
                    char code[8];
                    std::snprintf(code, sizeof code, "\\u%04x", c);
                    out += code;
                } else {
                    out += c;
                }
        }
    }
    out += '"';
}

void AppendNode(std::string& out, const Node& node, int indent, int depth) {
    switch (node.GetKind()) {
        case Node::Kind::Null: out += "null"; return;
        case Node::Kind::Bool: out += node.AsBool() ? "true" : "false"; return;
        case Node::Kind::Int: out += std::to_string(node.AsInt()); return;
        case Node::Kind::Float: {
            const double value = node.AsNumber();
            // JSON has no way to write infinity or NaN, so they become 0.
            const std::string shown = std::isfinite(value) ? NumberText(value) : "0";
            out += shown;
            // Without a point or an exponent the number would be read back as Int, so "2" is
            // written as "2.0".
            if (shown.find_first_of(".e") == std::string::npos) out += ".0";
            return;
        }
        case Node::Kind::String: AppendQuoted(out, node.AsString()); return;
        default: break;
    }
    const bool list = node.IsList();
    std::string flat;
    if (indent > 0) {  // a short list or map stays on one line
        // Indent 0 gives the flat form and keeps the inner call from making this attempt again. At
        // depth 2 with indent 4 the margin takes 8 columns, which leaves 92 characters for the
        // flat text; a key in front is not counted.
        AppendNode(flat, node, 0, 0);
        if (flat.size() + size_t(depth * indent) <= 100) {
            out += flat;
            return;
        }
    }
    const std::string newline = indent > 0 ? "\n" + std::string(size_t((depth + 1) * indent), ' ') : "";
    out += list ? '[' : '{';
    for (size_t i = 0; i < node.Size(); ++i) {
        if (i) out += ',';
        out += newline;
        if (!list) {
            AppendQuoted(out, node.Entries()[i].first);
            out += indent > 0 ? ": " : ":";
        }
        AppendNode(out, list ? node.Items()[i] : node.Entries()[i].second, indent, depth + 1);
    }
    if (indent > 0 && node.Size()) out += "\n" + std::string(size_t(depth * indent), ' ');
    out += list ? ']' : '}';
}

/// Gives characters to the parser and counts the lines, because the parser does not report them.
class CountingInput {
public:
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;
    // The counter is held by pointer, so copies of the iterator all advance the same one. The end
    // mark has none.
    CountingInput(const char* at, int* line) : at(at), line(line) {}
    const char& operator*() const { return *at; }
    CountingInput& operator++() {
        if (*at == '\n' && line) ++*line;
        ++at;
        return *this;
    }
    CountingInput operator++(int) {
        CountingInput old = *this;
        ++*this;
        return old;
    }
    bool operator==(const CountingInput& other) const { return at == other.at; }
    bool operator!=(const CountingInput& other) const { return at != other.at; }

private:
    const char* at;
    int* line;
};

// Gets the parser's events in the order of the text. An event that returns false stops the
// parsing.
class NodeBuilder : public nlohmann::json_sax<nlohmann::json> {
public:
    NodeBuilder(Node& root, const int& line, ParseError& error) : root(root), line(line), fault(error) {}

    bool null() override { return Put(Node()); }
    bool boolean(bool value) override { return Put(Node(value)); }
    bool number_integer(number_integer_t value) override { return Put(Node(int64_t(value))); }
    bool number_unsigned(number_unsigned_t value) override {
        // A number above INT64_MAX, such as 9223372036854775808, does not fit `whole` and is kept
        // as a Float.
        return Put(value <= uint64_t(INT64_MAX) ? Node(int64_t(value)) : Node(double(value)));
    }
    bool number_float(number_float_t value, const string_t&) override { return Put(Node(double(value))); }
    bool string(string_t& value) override { return Put(Node(std::move(value))); }
    bool binary(binary_t&) override { return false; }
    bool start_object(std::size_t) override { return Open(Node::Map()); }
    bool start_array(std::size_t) override { return Open(Node::List()); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }
    bool key(string_t& name) override {
        if (open.back()->Has(name)) return Fail("'" + name + "' stands twice");
        pendingKey = std::move(name);
        keyLine = line;  // a number right before a line break would report the next line
        return true;
    }
    bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception& error) override {
        std::string message = error.what();
        const size_t start = message.find("; ");
        return Fail(start == std::string::npos ? message : message.substr(start + 2));
    }

private:
    bool Fail(const std::string& message) {
        fault = {line, message};
        return false;
    }
    // Moves the node to its final place, as the root or in the innermost open container, and
    // returns its address there, which Open() keeps for the children that follow.
    Node* Place(Node node) {
        if (open.empty()) {
            node.line = line;
            root = std::move(node);
            return &root;
        }
        Node& parent = *open.back();
        node.line = parent.IsMap() ? keyLine : line;
        if (parent.IsList()) return &parent.Add(std::move(node));
        // Appends without a search, because key() has already refused a name that occurs twice.
        return &parent.Entries().emplace_back(std::move(pendingKey), std::move(node)).second;
    }
    bool Put(Node node) {
        Place(std::move(node));
        return true;
    }
    bool Open(Node node) {
        // Writing and destroying a tree recurse with its depth, so this bound also limits the
        // stack they need. 201 containers can be open at once; the next one fails.
        if (open.size() > 200) return Fail("nested too deeply");
        open.push_back(Place(std::move(node)));
        return true;
    }
    bool Close() {
        open.pop_back();
        return true;
    }

    Node& root;
    const int& line;
    ParseError& fault;
    // These point into the vectors of the parents. They stay valid because only the innermost
    // container grows; a parent gets its next item after the child has been closed.
    std::vector<Node*> open;
    std::string pendingKey;
    int keyLine = 0;
};

}  // namespace

std::string Node::ToText(int indent) const {
    std::string out;
    AppendNode(out, *this, indent, 0);
    return out;
}

bool ParseJson(std::string_view text, Node& out, ParseError& error) {
    int line = 1;
    Node parsed;
    NodeBuilder builder(parsed, line, error);
    const char* end = text.data() + text.size();
    // The last two arguments refuse anything that follows the value, and skip comments.
    if (!nlohmann::json::sax_parse(CountingInput(text.data(), &line), CountingInput(end, nullptr), &builder,
                                   nlohmann::json::input_format_t::json, true, true))
        return false;
    out = std::move(parsed);
    return true;
}

Node ParseJson(std::string_view text) {
    Node node;
    ParseError error;
    // The line and message of a failure are dropped here; callers that report them need the other
    // overload.
    return ParseJson(text, node, error) ? node : Node();
}

}  // namespace engine
