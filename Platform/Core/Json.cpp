/*
 * Turns UTF-8 bytes into a tree of `JsonValue`, writes such a tree back as bytes, and reads typed
 * values out of it. `Parser` goes once through the decoded text by recursive descent, its methods
 * sharing one position, and throws at the first error. `Writer` visits the tree and appends to a
 * single buffer. `JsonDecoder` walks a finished tree and carries the path to its place; it points
 * into the tree, which therefore has to outlive each decoder made from it.
 */
#include "Core/Json.h"

#include "Core/Characters.h"

#include <QLocale>
#include <charconv>

namespace Platform {

JsonError::JsonError(Kind kind, const QString& path, const QString& message)
    : std::runtime_error((path.isEmpty() ? message : path + QStringLiteral(": ") + message).toStdString())
    , m_kind(kind)
    , m_path(path)
    , m_message(message)
{
}

const JsonValue* JsonValue::find(const QString& key) const
{
    const auto* members = std::get_if<Object>(&m_content);
    if (!members)
        return nullptr;
    // Searched from the back, so that {"a":1,"a":2} gives 2 for "a".
    const auto found
        = std::find_if(members->rbegin(), members->rend(), [&](auto& member) { return member.first == key; });
    return found == members->rend() ? nullptr : &found->second;
}

namespace {

class Parser {
public:
    explicit Parser(QStringView text)
        : m_text(text)
    {
    }

    JsonValue parseDocument()
    {
        JsonValue value = parseValue(0);
        // `peek` gives 0 at the end, but also for a NUL character in the text, so the position has
        // to be checked as well.
        if (peek() || m_at < m_text.size())
            fail("there is more behind the value");
        return value;
    }

private:
    static constexpr int greatestDepth = 500; // the stack is not endless

    /// The next unit that is no blank; 0 at the end.
    char16_t peek()
    {
        while (m_at < m_text.size() && QStringView(u" \t\r\n").contains(m_text[m_at]))
            ++m_at;
        return m_at < m_text.size() ? m_text[m_at].unicode() : 0;
    }

    bool take(char16_t unit)
    {
        if (peek() != unit)
            return false;
        ++m_at;
        return true;
    }

    // Unlike `take`, skips no blanks, so the parts of a number have to stand together: "- 1" is
    // refused. What follows the word is not looked at: of "nullx" the x is left to the caller, who
    // refuses it.
    bool takeWord(QStringView word)
    {
        if (!m_text.sliced(m_at).startsWith(word))
            return false;
        m_at += word.size();
        return true;
    }

    [[noreturn]] void fail(const char* message) const
    {
        const QStringView before = m_text.first(m_at);
        throw JsonError(JsonError::Kind::malformed, {},
            QStringLiteral("%1 (line %2, character %3)")
                .arg(QString::fromUtf8(message))
                .arg(before.count(u'\n') + 1)
                .arg(m_at - before.lastIndexOf(u'\n')));
    }

    JsonValue parseValue(int depth)
    {
        // The value at the top has depth 0, and each list or object around a value adds one: 500
        // passes, 501 is refused.
        if (depth > greatestDepth)
            fail("the values are nested too deeply");
        switch (peek()) {
        case u'{':
            return parseObject(depth);
        case u'[':
            return parseArray(depth);
        case u'"':
            return parseString();
        }
        if (takeWord(u"null"))
            return {};
        if (takeWord(u"true"))
            return true;
        if (takeWord(u"false"))
            return false;
        return parseNumber();
    }

    JsonValue parseArray(int depth)
    {
        JsonValue::Array items;
        take(u'[');
        // The empty list is settled first, because the loop demands a value at its start and
        // behind each comma; "[1,]" thus fails as a missing value.
        if (take(u']'))
            return items;
        do
            items.push_back(parseValue(depth + 1));
        while (take(u','));
        if (!take(u']'))
            fail("a list goes on with a comma or ends with a bracket");
        return items;
    }

    JsonValue parseObject(int depth)
    {
        JsonValue::Object members;
        take(u'{');
        if (take(u'}'))
            return members;
        do {
            if (peek() != u'"')
                fail("a key in quotation marks is missing");
            QString key = parseString();
            if (!take(u':'))
                fail("a colon is missing behind the key");
            members.emplace_back(std::move(key), parseValue(depth + 1));
        } while (take(u','));
        if (!take(u'}'))
            fail("an object goes on with a comma or ends with a brace");
        return members;
    }

    // Copies whole runs of plain characters and stops at a quotation mark, a backslash or a
    // control character. For a\tb that is the run "a", one escape, then the run "b".
    QString parseString()
    {
        QString text;
        take(u'"');
        while (true) {
            const qsizetype start = m_at;
            while (m_at < m_text.size() && m_text[m_at] != u'"' && m_text[m_at] != u'\\' && m_text[m_at] >= u' ')
                ++m_at;
            text += m_text.sliced(start, m_at - start);
            if (m_at == m_text.size() || m_text[m_at] < u' ')
                fail("a text has no end, or holds a bare control character");
            if (m_text[m_at++] == u'"')
                break;
            text += parseEscape();
        }
        if (!text.isValidUtf16())
            fail("the text before holds half a character");
        return text;
    }

    QChar parseEscape()
    {
        constexpr QStringView letters = u"\"\\/bfnrt", meanings = u"\"\\/\b\f\n\r\t";
        const QChar letter = m_at < m_text.size() ? m_text[m_at] : QChar();
        // The same index serves both strings: the n is at 5 in `letters`, and the line feed is at
        // 5 in `meanings`.
        if (const auto known = letters.indexOf(letter); known >= 0) {
            ++m_at;
            return meanings[known];
        }
        const QStringView digits = m_text.sliced(m_at).mid(1, 4);
        // The mask keeps the argument within what `isxdigit` accepts; the comparison then refuses
        // characters such as U+0141, whose low byte 0x41 looks like an A.
        const bool areDigits = digits.size() == 4 && std::all_of(digits.begin(), digits.end(), [](QChar digit) {
            return isxdigit(digit.unicode() & 0xFF) && digit < u'g';
        });
        if (letter != u'u' || !areDigits)
            fail("a backslash is followed by something that has no meaning");
        m_at += 5;
        return QChar(char16_t(digits.toUInt(nullptr, 16)));
    }

    JsonValue parseNumber()
    {
        const qsizetype start = m_at;
        const auto digits = [&] {
            const qsizetype first = m_at;
            while (m_at < m_text.size() && m_text[m_at] >= u'0' && m_text[m_at] <= u'9')
                ++m_at;
            return m_at - first;
        };
        takeWord(u"-");
        // A leading zero stands alone: of "01" only the 0 is taken, and the caller then refuses
        // the 1.
        const bool startsWithZero = takeWord(u"0");
        if (!startsWithZero && !digits())
            fail("a value is missing");
        if (takeWord(u".") && !digits())
            fail("digits are missing behind the point");
        if (takeWord(u"e") || takeWord(u"E")) {
            if (!takeWord(u"+"))
                takeWord(u"-");
            if (!digits())
                fail("the exponent is missing");
        }
        // The C locale expects a decimal point, whatever the user's language. 1e999 is beyond a
        // double and is refused.
        bool fits = false;
        const double number = QLocale::c().toDouble(m_text.sliced(start, m_at - start), &fits);
        if (!fits)
            fail("the number before is too large");
        return number;
    }

    // Only a view: the text has to live until parsing is over, as it does in `parseJson`. `m_at`
    // never passes its end, so `sliced(m_at)` is allowed everywhere.
    QStringView m_text;
    qsizetype m_at = 0;
};

class Writer {
public:
    explicit Writer(JsonLayout layout)
        : m_layout(layout)
    {
    }

    QByteArray write(const JsonValue& value)
    {
        add(value);
        if (m_layout.isPretty)
            m_bytes += '\n';
        return m_bytes;
    }

private:
    void add(const JsonValue& value)
    {
        std::visit([this](const auto& content) { addContent(content); }, value.content());
    }

    void addContent(std::monostate) { m_bytes += "null"; }
    void addContent(bool value) { m_bytes += value ? "true" : "false"; }
    void addContent(double number)
    {
        if (!std::isfinite(number))
            throw JsonError(JsonError::Kind::badValue, {}, QStringLiteral("JSON has no such number"));
        char digits[32];
        // Gives the shortest digits that read back as the same number, 4.0 as 4, in at most 24
        // characters. No terminating zero is written, hence the length below.
        const auto end = std::to_chars(digits, digits + sizeof digits, number).ptr;
        m_bytes.append(digits, end - digits);
    }
    void addContent(const QString& text)
    {
        m_bytes += '"';
        for (const char unit : text.toUtf8()) {
            constexpr QByteArrayView special = "\"\\\b\f\n\r\t", letters = "\"\\bfnrt";
            if (const auto known = special.indexOf(unit); known >= 0)
                (m_bytes += '\\') += letters[known];
            else if (uchar(unit) < 0x20)
                m_bytes += "\\u" + QByteArray::number(uchar(unit), 16).rightJustified(4, '0');
            else
                m_bytes += unit;
        }
        m_bytes += '"';
    }
    void addContent(const JsonValue::Array& items)
    {
        addList("[]", items, [this](const JsonValue& item) { add(item); });
    }
    void addContent(const JsonValue::Object& members)
    {
        const auto addMember = [this](const JsonValue::Member& member) {
            addContent(member.first);
            m_bytes += m_layout.isPretty ? ": " : ":";
            add(member.second);
        };
        if (!m_layout.sortsKeys)
            return addList("{}", members, addMember);
        // A stable sort of a copy: equal keys keep their order, so that the last still counts when
        // the bytes are read again.
        auto sorted = members;
        std::stable_sort(sorted.begin(), sorted.end(), [](auto& a, auto& b) { return a.first < b.first; });
        addList("{}", sorted, addMember);
    }

    void addList(const char* brackets, const auto& items, auto&& addItem)
    {
        m_bytes += brackets[0];
        m_indentation += 4;
        for (const auto& item : items) {
            if (&item != &items.front())
                m_bytes += ',';
            breakLine();
            addItem(item);
        }
        m_indentation -= 4;
        if (!items.empty())
            breakLine();
        m_bytes += brackets[1];
    }
    void breakLine()
    {
        if (m_layout.isPretty)
            m_bytes += '\n' + QByteArray(m_indentation, ' ');
    }

    JsonLayout m_layout;
    QByteArray m_bytes;
    int m_indentation = 0;
};

}

JsonValue parseJson(const QByteArray& bytes)
{
    const auto text = decodeUtf8(bytes);
    if (!text)
        throw JsonError(JsonError::Kind::malformed, {}, QStringLiteral("this is not UTF-8"));
    return Parser(*text).parseDocument();
}

QByteArray writeJson(const JsonValue& value, JsonLayout layout)
{
    return Writer(layout).write(value);
}

void JsonDecoder::fail(JsonError::Kind kind, const QString& message) const
{
    throw JsonError(kind, m_path, message);
}

template <typename Content> static const Content& contentOf(const JsonDecoder& json, const char* name)
{
    const auto* content = std::get_if<Content>(&json.value().content());
    if (!content)
        json.fail(JsonError::Kind::wrongType, QString::fromUtf8(name) + QStringLiteral(" is expected"));
    return *content;
}

std::vector<std::pair<QString, JsonDecoder>> JsonDecoder::members() const
{
    std::vector<std::pair<QString, JsonDecoder>> all;
    // Equal keys all appear here, unlike in `member`, which gives the last.
    for (const auto& [key, value] : contentOf<JsonValue::Object>(*this, "an object"))
        all.emplace_back(key, JsonDecoder(value, m_path.isEmpty() ? key : m_path + u'.' + key));
    return all;
}

std::optional<JsonDecoder> JsonDecoder::member(const QString& key) const
{
    // Called only for its check: without it, a value that is no object would look like one whose
    // key is missing.
    contentOf<JsonValue::Object>(*this, "an object");
    const JsonValue* found = m_value->find(key);
    if (!found)
        return {};
    return JsonDecoder(*found, m_path.isEmpty() ? key : m_path + u'.' + key);
}

std::vector<JsonDecoder> JsonDecoder::items() const
{
    std::vector<JsonDecoder> all;
    for (const JsonValue& item : contentOf<JsonValue::Array>(*this, "a list"))
        all.emplace_back(item, QStringLiteral("%1[%2]").arg(m_path, QString::number(all.size())));
    return all;
}

void decode(const JsonDecoder& json, bool& result)
{
    result = contentOf<bool>(json, "true or false");
}

void decode(const JsonDecoder& json, double& result)
{
    result = contentOf<double>(json, "a number");
}

void decode(const JsonDecoder& json, QString& result)
{
    result = contentOf<QString>(json, "a text");
}

void decode(const JsonDecoder& json, qint64& result)
{
    const double number = contentOf<double>(json, "a whole number");
    // 4.5 differs from its whole part 4. The bound keeps the cast defined, as 2^63 is one more
    // than the greatest qint64; it also stops infinity, while the first test stops NaN, which
    // equals nothing.
    if (std::trunc(number) != number || std::abs(number) >= 0x1p63)
        json.fail(JsonError::Kind::wrongType, QStringLiteral("a whole number is expected"));
    result = qint64(number);
}

}
