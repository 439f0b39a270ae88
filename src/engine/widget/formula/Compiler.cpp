#include "engine/widget/formula/Compiler.h"

#include "engine/widget/formula/Token.h"
#include "foundation/text/StringLib.h"

#include <QHash>
#include <QSet>

#include <algorithm>
#include <iterator>
#include <optional>

namespace {

constexpr QLatin1StringView Operators(",+-*!%=<>()|/");

// The functions, as formulas name them behind "@".
struct Function
{
    Compiler::TokenType type;
    QLatin1StringView name;
    QStringView koreanName;
};

constexpr Function Functions[] = {
    {Compiler::Average, QLatin1StringView("AVERAGE"), u"평균값"},
    {Compiler::Sum, QLatin1StringView("SUM"), u"합계"},
    {Compiler::Min, QLatin1StringView("MIN"), u"최소값"},
    {Compiler::Max, QLatin1StringView("MAX"), u"최대값"},
    {Compiler::DateAmount, QLatin1StringView("DAMOUNT"), u"날짜계산"},
    {Compiler::DateTerm, QLatin1StringView("DTERM"), u"기간계산"},
    {Compiler::TimeTerm, QLatin1StringView("TTERM"), u"시간계산"},
    {Compiler::Distance, QLatin1StringView("DISTANCE"), u"거리계산"},
    {Compiler::If, QLatin1StringView("IF"), u"만일"},
    {Compiler::Round, QLatin1StringView("ROUND"), u"소수처리"},
};

const QHash<QString, int> &tokenTypes()
{
    static const QHash<QString, int> types = [] {
        QHash<QString, int> known = {
            {"=", Compiler::Assign},
            {"@", Compiler::At},
            {":", Compiler::Colon},
            {",", Compiler::Comma},
            {"/", Compiler::Divide},
            {"==", Compiler::Equal},
            {">=", Compiler::GreaterEqual},
            {">", Compiler::Greater},
            {"(", Compiler::OpenBracket},
            {")", Compiler::CloseBracket},
            {"{", Compiler::OpenBrace},
            {"}", Compiler::CloseBrace},
            {"<=", Compiler::LessEqual},
            {"<", Compiler::Less},
            {"TRUE", Compiler::True},
            {"FALSE", Compiler::False},
            {"-", Compiler::Minus},
            {"-_U", Compiler::Negate},
            {"*", Compiler::Multiply},
            {"<>", Compiler::NotEqual},
            {"OR", Compiler::Or},
            {"AND", Compiler::And},
            {"+", Compiler::Plus},
            {"|", Compiler::Join},
            // Short and long forms of the functions
            {"A", Compiler::Average},
            {"DA", Compiler::DateAmount},
            {"DT", Compiler::DateTerm},
            {"TT", Compiler::TimeTerm},
            {"LD", Compiler::Distance},
            {"I", Compiler::If},
            {"MX", Compiler::Max},
            {"MN", Compiler::Min},
            {"RD", Compiler::Round},
            {"DSYSTEM", Compiler::Round},
            {"D", Compiler::Round},
            {"%", Compiler::Round},
            {"#", Compiler::Round},
            {"S", Compiler::Sum},
            {"Compute Term", Compiler::DateAmount},
            {"Compute Date", Compiler::DateTerm},
            {"Compute Time", Compiler::TimeTerm},
            {"period", Compiler::Round},
            {"Max Value", Compiler::Max},
            {"Min Value", Compiler::Min},
            {"Average", Compiler::Average},
            {"Sum", Compiler::Sum},
        };
        for (const Function &function : Functions) {
            known.insert(function.name, function.type);
            known.insert(function.koreanName.toString(), function.type);
        }
        return known;
    }();
    return types;
}

CObArray tokens(const std::vector<Token> &list)
{
    CObArray array;
    for (const Token &token : list)
        array.add(std::make_shared<Token>(token));
    return array;
}

// Reads an expression with operators and brackets.
class Expression
{
public:
    explicit Expression(const QString &text) : m_strOperSrc(text) {}
    std::vector<Token> parsing();

private:
    // Operators of a higher level bind their operands tighter.
    enum Level { Logic, Relation, Sum, Product, Joining, Factor, Bracket = -1, None = -2 };
    static constexpr int MaxDepth = 200; // of brackets and signs; nobody writes more, and each takes room on the stack

    static Level level(const Token &token);
    void binary(int level);
    void factor();
    void flush(int level);
    void push(const QString &text) { m_polOp.emplace_back(text, Token::Operator); }

    void next();
    QString readUntilOperator();
    QString readText();
    QString readOperator();

    QString m_strOperSrc;
    qsizetype m_nSrcPos = 0;
    Token m_currToken; // kind None: the end
    std::vector<Token> m_oaOperToken;
    std::vector<Token> m_polOp; // operators that wait for their right side
    int m_nDepth = 0;
};

std::vector<Token> Expression::parsing()
{
    next();
    binary(Logic);
    if (m_nDepth > MaxDepth)
        return {};
    while (!m_polOp.empty()) {
        if (level(m_polOp.back()) != Bracket)
            m_oaOperToken.push_back(m_polOp.back());
        m_polOp.pop_back();
    }
    return m_oaOperToken;
}

Expression::Level Expression::level(const Token &token)
{
    static const QHash<QString, Level> levels = {
        {"AND", Logic},   {"OR", Logic},   {"==", Relation}, {"<>", Relation}, {">", Relation},
        {">=", Relation}, {"<", Relation}, {"<=", Relation}, {"+", Sum},       {"-", Sum},
        {"*", Product},   {"/", Product},  {"%", Product},   {"|", Joining},   {"(", Bracket},
    };
    return token.getTokenKind() == Token::Operator ? levels.value(token.getTokenString(), None) : None;
}

// The operators of a level and all that binds tighter.
void Expression::binary(int wanted)
{
    if (wanted == Factor)
        return factor();
    binary(wanted + 1);
    while (level(m_currToken) == wanted && m_nDepth <= MaxDepth) {
        flush(wanted);
        push(m_currToken.getTokenString());
        next();
        binary(wanted + 1);
        if (wanted == Relation) // "a < b < c" means nothing; what follows is left out
            return;
    }
}

void Expression::factor()
{
    if (++m_nDepth > MaxDepth)
        return; // the depth stays above the limit, so that all callers return
    const QString text = m_currToken.getTokenString();
    const int kind = m_currToken.getTokenKind();
    next();
    if (kind == Token::Name || kind == Token::Text || kind == Token::Number) {
        m_oaOperToken.emplace_back(text, kind);
    } else if (kind == Token::Operator && text == QLatin1String("-")) {
        factor();
        m_oaOperToken.emplace_back(QStringLiteral("-_U"), Token::Operator);
    } else if (kind == Token::Operator && text == QLatin1String("(")) {
        push(text);
        binary(Logic);
        if (m_currToken.getTokenKind() == Token::Operator && m_currToken.getTokenString() == QLatin1String(")")) {
            flush(Logic);
            if (!m_polOp.empty())
                m_polOp.pop_back();
            next();
        }
    }
    if (m_nDepth <= MaxDepth)
        --m_nDepth;
}

// Writes the waiting operators that come before one of this level, back to the last open bracket.
void Expression::flush(int wanted)
{
    while (!m_polOp.empty() && level(m_polOp.back()) >= wanted) {
        m_oaOperToken.push_back(m_polOp.back());
        m_polOp.pop_back();
    }
}

void Expression::next()
{
    const auto isBlank = [](QChar c) { return c == u' ' || c == u'\t'; };
    while (m_nSrcPos < m_strOperSrc.size() && isBlank(m_strOperSrc.at(m_nSrcPos)))
        ++m_nSrcPos;
    if (m_nSrcPos >= m_strOperSrc.size() || m_strOperSrc.at(m_nSrcPos).isNull()) {
        m_nSrcPos = m_strOperSrc.size();
        m_currToken = Token();
        return;
    }
    const QChar first = m_strOperSrc.at(m_nSrcPos);
    if (first == u'"') {
        m_currToken = Token(readText(), Token::Text);
    } else if (Operators.contains(first)) {
        m_currToken = Token(readOperator(), Token::Operator);
    } else {
        const QString word = readUntilOperator();
        const bool isLogic = word == QLatin1String("AND") || word == QLatin1String("OR");
        const bool isBoolean = word == QLatin1String("true") || word == QLatin1String("false");
        const bool isNumber = first >= u'0' && first <= u'9';
        m_currToken = Token(word, isLogic     ? Token::Operator
                                  : isBoolean ? Token::Boolean
                                  : isNumber  ? Token::Number
                                              : Token::Name);
    }
}

QString Expression::readUntilOperator()
{
    const qsizetype start = m_nSrcPos;
    while (m_nSrcPos < m_strOperSrc.size()) {
        const QChar c = m_strOperSrc.at(m_nSrcPos);
        if (c == u' ' || c.isNull() || Operators.contains(c))
            break;
        ++m_nSrcPos;
    }
    return m_strOperSrc.mid(start, m_nSrcPos - start);
}

QString Expression::readText()
{
    QString text;
    while (++m_nSrcPos < m_strOperSrc.size()) {
        const QChar c = m_strOperSrc.at(m_nSrcPos);
        if (c == u'"') {
            ++m_nSrcPos;
            break;
        }
        if (c == u'\\' && m_nSrcPos + 1 < m_strOperSrc.size()) {
            const QChar escaped = m_strOperSrc.at(++m_nSrcPos);
            if (escaped != u'"')
                text += c;
            text += escaped;
        } else {
            text += c;
        }
    }
    return text;
}

QString Expression::readOperator()
{
    const QStringView rest = QStringView(m_strOperSrc).sliced(m_nSrcPos);
    for (QLatin1StringView pair :
         {QLatin1StringView("<="), QLatin1StringView("<>"), QLatin1StringView("=="), QLatin1StringView(">=")}) {
        if (rest.startsWith(pair)) {
            m_nSrcPos += 2;
            return pair;
        }
    }
    ++m_nSrcPos;
    return QString(rest.front());
}

// One value that a condition picks: a constant or the name of a widget.
Token branch(const QString &value)
{
    if (value == QLatin1String("TRUE") || value == QLatin1String("FALSE"))
        return Token(value, Token::Boolean);
    if (value.startsWith(u'\'')) {
        const QString text = value.mid(1, value.size() - (value.size() > 1 && value.endsWith(u'\'') ? 2 : 1));
        return Token(QString(text).replace(QLatin1String("\\'"), QLatin1String("'")), Token::Text);
    }
    const bool isConstant = value.isEmpty() || value == QLatin1String("AND") || value == QLatin1String("OR") ||
                            (value.front() >= u'0' && value.front() <= u'9') || Operators.contains(value.front());
    return Token(value, isConstant ? Token::Text : Token::Name);
}

// The arguments of a function in the order in which Calculate looks for them; nothing: they are wrong.
std::optional<std::vector<Token>> arguments(Compiler::TokenType function, const QString &text)
{
    QStringList args = text.split(u',');
    for (QString &arg : args)
        arg = arg.trimmed();

    switch (function) {
    case Compiler::DateAmount:
    case Compiler::DateTerm:
    case Compiler::Distance: {
        if (args.size() != 2)
            return {};
        const bool isDays = function == Compiler::DateAmount && (args[1].isEmpty() || StringLib::isNumber(args[1]));
        if (args[0].isEmpty())
            return std::vector<Token>();
        if (args[1].isEmpty() && !isDays)
            return std::vector{Token(args[0], Token::Name)};
        return std::vector{Token(args[0], Token::Name), Token(args[1], isDays ? Token::Number : Token::Name)};
    }
    case Compiler::TimeTerm: { // "START + 010000"
        const QString term = text.trimmed();
        const bool isSum = term.indexOf(u'+') > 0;
        if (!isSum && term.indexOf(u'-') <= 0)
            return {};
        const QStringList times = term.split(isSum ? u'+' : u'-');
        if (times.size() != 2)
            return {};
        std::vector<Token> list = {isSum ? Token(QStringLiteral("+"), Compiler::Plus)
                                         : Token(QStringLiteral("-"), Compiler::Minus)};
        for (const QString &time : times) {
            if (time.trimmed().isEmpty())
                break;
            list.emplace_back(time.trimmed(), Token::Name);
        }
        return list;
    }
    case Compiler::Round:
        if (args.size() != 3)
            return {};
        if (args[0].isEmpty())
            return std::vector<Token>();
        return std::vector{Token(args[0], Token::Name), Token(args[1], Token::Text), Token(args[2], Token::Text)};
    case Compiler::If: {
        if (args.size() != 3)
            return {};
        args[0].replace(u'{', u'(').replace(u'}', u')');
        std::vector<Token> list = Expression(args[0]).parsing();
        list.push_back(branch(args[1]));
        list.push_back(branch(args[2]));
        return list;
    }
    default: // over the rows of a list
        if (text.trimmed().isEmpty())
            return {};
        return std::vector{Token(text.trimmed(), Token::Name)};
    }
}

// Writes the function that is named here; answers how many characters were read. What only begins like a function is
// read too, and left out.
qsizetype readFunction(QStringView text, QStringList &words)
{
    qsizetype longest = 0;
    const auto isRead = [&](const QString &name, const QString &word) {
        const auto end = std::mismatch(text.begin(), text.end(), name.begin(), name.end()).second;
        longest = std::max<qsizetype>(longest, end - name.begin());
        if (end == name.end())
            words << word;
        return end == name.end();
    };
    for (const Function &function : Functions) {
        if (isRead(function.name, function.name) || isRead(function.koreanName.toString(), function.name))
            return longest;
    }
    if (!isRead(QStringLiteral("DSYSTEM"), QStringLiteral("DSYSTEM")))
        isRead(QStringLiteral("DS"), QStringLiteral("DSYSTEM"));
    return longest;
}

} // namespace

CObArray Compiler::preParsing(const QString &formula)
{
    const QString text = formula.trimmed();
    if (!text.startsWith(u'@'))
        return tokens(Expression(text).parsing());

    const QString name = text.mid(1).remove(u' ');
    const auto function = std::find_if(std::begin(Functions), std::end(Functions), [&name](const Function &known) {
        return name.startsWith(known.name) || name.startsWith(known.koreanName);
    });
    const qsizetype open = text.indexOf(u'(');
    const qsizetype close = text.indexOf(u')');
    if (function == std::end(Functions) || open < 0 || close < open)
        return {};
    auto list = arguments(function->type, text.mid(open + 1, close - open - 1));
    if (!list)
        return {};
    list->emplace_back(function->name, Token::Function);
    return tokens(*list);
}

QStringList Compiler::makeTokenArray(const QString &formula)
{
    static constexpr QLatin1StringView Signs("!$%()*+,-./:;?[]^_{}~\"\\`");
    static constexpr QLatin1StringView WordEnds(",/+-*!=<>()|");

    const QString source = QString(formula).remove(u' ');
    QStringList words;
    for (QStringView rest = source; !rest.isEmpty();) {
        const QChar first = rest.front();
        const QChar second = rest.size() > 1 ? rest.at(1) : QChar();
        qsizetype length = 1;
        if (Signs.contains(first)) {
            words << first;
        } else if (first == u'&') {
            length = second == u'&' ? 2 : 1;
            if (length == 2)
                words << QStringLiteral("AND");
        } else if (first == u'|') {
            length = second == u'|' ? 2 : 1;
            words << (length == 2 ? QStringLiteral("OR") : QStringLiteral("|"));
        } else if (first == u'<' || first == u'=' || first == u'>') {
            const bool isPair =
                !second.isNull() && QLatin1StringView("<=>").contains(second) && (first == u'=' || second != first);
            length = isPair ? 2 : 1;
            if (rest.size() > 1 || (first != u'=' && source.size() > 1))
                words << rest.first(length).toString();
        } else if (first == u'@') {
            words << first;
            length += readFunction(rest.sliced(1), words);
        } else {
            while (length < rest.size() && !WordEnds.contains(rest.at(length))) {
                const bool isPoint = rest.at(length - 1) == u'.';
                if (isPoint && (rest.at(length) < u'0' || rest.at(length) > u'9'))
                    break;
                ++length;
            }
            words << rest.first(length).toString();
        }
        rest = rest.sliced(length);
    }
    return words;
}

bool Compiler::isFuncName(const QString &text)
{
    static const QSet<QString> names = [] {
        QSet<QString> known = {"DSYSTEM",      "Max Value", "Min Value",    "Average", "Sum",
                               "Compute Term", "if",        "Compute Date", "period",  "Compute Time"};
        for (const Function &function : Functions) {
            if (function.type != Distance) // forms may have a widget of that name
                known << function.name << function.koreanName.toString();
        }
        return known;
    }();
    return names.contains(text);
}

int Compiler::getTokenType(const QString &text)
{
    return tokenTypes().value(text, Other);
}
