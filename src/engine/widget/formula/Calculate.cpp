#include "engine/widget/formula/Calculate.h"

#include "engine/document/page/AtomMap.h"
#include "engine/roles/DateField.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/formula/Compiler.h"
#include "engine/widget/formula/Token.h"
#include "foundation/device/LocationLib.h"
#include "foundation/text/DateLib.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"

#include <QRegularExpression>

#include <algorithm>
#include <cmath>
#include <limits>
#include <vector>

namespace {

constexpr int MaxLength = 10'000'000; // a formula that joins its own result would fill the memory

// The operands that wait for their operator.
class TStack
{
public:
    void push(const QString &text, int kind) { m_oaToken.emplace_back(text, kind); }
    Token pop() // an empty token when there is none
    {
        if (m_oaToken.empty())
            return {};
        const Token top = m_oaToken.back();
        m_oaToken.pop_back();
        return top;
    }

private:
    std::vector<Token> m_oaToken;
};

bool isOperand(const Token &token)
{
    return token.getTokenKind() >= Token::Name && token.getTokenKind() <= Token::Boolean;
}

int typeOf(const Token &token)
{
    const int kind = token.getTokenKind();
    return kind == Token::Operator || kind == Token::Function ? Compiler::getTokenType(token.getTokenString()) : kind;
}

// A function over all rows of a list. It needs the widget's name, not its value.
bool isAggregate(const Token &token)
{
    if (isOperand(token))
        return false;
    const int type = Compiler::getTokenType(token.getTokenString());
    return type == Compiler::Average || type == Compiler::Max || type == Compiler::Min || type == Compiler::Sum;
}

QString numberText(double value)
{
    return QString::number(value + 0.0, 'f', 10); // + 0.0 takes the sign off a 0
}

// Joins texts as people read them: the ten decimals of a number that was worked out are no part of a text.
QString join(const QString &left, const QString &right)
{
    const QString text = Calculate::withoutZeros(left) + Calculate::withoutZeros(right);
    return text.size() > MaxLength ? "" : text;
}

// Names

// `rounding`: the formula when it is an @ROUND(), which counts decimals; else nullptr.
QString valueOf(const QString &name, const AtomMap *varMap, int row, const CObArray *rounding)
{
    const qsizetype point = name.indexOf(u'.');
    const CAtom *atom = varMap ? varMap->lookup(point > 0 ? name.first(point) : name) : nullptr;
    if (!atom)
        return "";
    const QString value = atom->isScrollBinded() ? atom->getRowScroll()->getData(row, atom->getProperVar(), false)
                                                 : atom->getContentString(true);
    if (const auto *date = dynamic_cast<const DateField *>(atom))
        return date->digitsIn(value);
    // The widget of another formula has lost the zeros of its result: 12.5 is to become 12.50.
    const bool isResult =
        rounding && !atom->getOperate().isEmpty() && rounding != &atom->getAttrib()->getOperateObArray();
    return isResult && StringLib::isNumber(value) ? numberText(Kiss::toDouble(value)) : value;
}

std::vector<Token> replaceRealValue(const CObArray &tokenList, const AtomMap *varMap, int row)
{
    const std::vector<Token *> tokens = tokenList.all<Token>();
    const bool isRounding = !tokens.empty() && typeOf(*tokens.back()) == Compiler::Round;
    std::vector<Token> list;
    for (size_t i = 0; i < tokens.size(); ++i) {
        if (i + 1 < tokens.size() && isAggregate(*tokens[i + 1]))
            ++i;
        else if (tokens[i]->getTokenKind() == Token::Name)
            list.emplace_back(valueOf(tokens[i]->getTokenString(), varMap, row, isRounding ? &tokenList : nullptr),
                              Token::Name);
        else
            list.push_back(*tokens[i]);
    }
    if (list.empty()) { // the whole formula is an aggregate
        for (const Token *token : tokens)
            list.push_back(*token);
    }
    return list;
}

// Operators

int compare(const QString &left, const QString &right, bool asNumbers)
{
    if (!asNumbers)
        return left.compare(right);
    const double difference = Kiss::toDouble(left) - Kiss::toDouble(right);
    return difference < 0 ? -1 : difference > 0 ? 1 : 0;
}

bool funcToRelation(int type, const Token &left, const Token &right)
{
    const QString &a = left.getTokenString();
    const QString &b = right.getTokenString();
    const bool hasNumber = left.getTokenKind() == Token::Number || right.getTokenKind() == Token::Number;
    const auto isTrue = [](const Token &token) {
        return token.getTokenKind() == Token::Boolean && token.getTokenString() == QLatin1String("TRUE");
    };
    const auto order = [&] { // two widgets with numbers compare as numbers too
        return compare(a, b, hasNumber || (StringLib::isNumber(a) && StringLib::isNumber(b)));
    };
    switch (type) {
    case Compiler::And:
        return isTrue(left) && isTrue(right);
    case Compiler::Or:
        return left.getTokenKind() == Token::Boolean && right.getTokenKind() == Token::Boolean &&
               (isTrue(left) || isTrue(right));
    case Compiler::Equal:
        return compare(a, b, hasNumber) == 0;
    case Compiler::NotEqual:
    case Compiler::NotEqualStored:
        return compare(a, b, hasNumber) != 0;
    case Compiler::Greater:
        return order() > 0;
    case Compiler::GreaterEqual:
    case Compiler::GreaterEqualStored:
        return order() >= 0;
    case Compiler::Less:
        return order() < 0;
    default:
        return order() <= 0;
    }
}

QString funcToArithmetic(int type, const QString &left, const QString &right)
{
    const bool areNumbers = StringLib::isNumber(left) && StringLib::isNumber(right);
    const double a = Kiss::toDouble(left);
    const double b = Kiss::toDouble(right);
    switch (type) {
    case Compiler::Assign:
        return right;
    case Compiler::Join:
        return join(left, right);
    case Compiler::Plus:
        return areNumbers ? numberText(a + b) : join(left, right);
    case Compiler::Minus:
        return areNumbers ? numberText(a - b) : "";
    case Compiler::Multiply:
        return areNumbers ? numberText(a * b) : "";
    case Compiler::Divide:
        return !areNumbers ? "" : a == 0 || b == 0 ? "0" : numberText(a / b);
    default: // "%": the remainder
        return !areNumbers ? "" : b == 0 ? "0" : numberText(std::fmod(a, b));
    }
}

QString uminus(const QString &text)
{
    const double value = Kiss::toDouble(text);
    return value == 0 ? "" : numberText(-value);
}

// Functions

QString funcToScroll(const AtomMap *varMap, const QString &properVar, int type, double start)
{
    const CAtom *atom = varMap ? varMap->lookup(properVar) : nullptr;
    if (!atom || !atom->isScrollBinded())
        return properVar;
    const RowScroll *list = atom->getRowScroll();
    double sum = start;
    double most = std::numeric_limits<double>::lowest();
    double least = std::numeric_limits<double>::max();
    int count = 0;
    for (int row = 0; row < list->builtContent(); ++row) {
        const QString text = list->getData(row, atom->getProperVar(), false);
        if (text.isEmpty())
            continue;
        if (!StringLib::isNumber(text))
            return "";
        const double value = Kiss::toDouble(text);
        sum += value;
        most = std::max(most, value);
        least = std::min(least, value);
        ++count;
    }
    if (type == Compiler::Sum)
        return numberText(sum);
    if (count == 0)
        return "";
    return numberText(type == Compiler::Average ? sum / count : type == Compiler::Max ? most : least);
}

// Databases write dates with separators, and often with a time behind.
QDateTime dateOrToday(const QString &text)
{
    const QString date = text.trimmed().left(QStringLiteral("2024-01-31").size());
    return DateLib::dateWithString(date.isEmpty() ? DateLib::getCurrentDate() : StringLib::digits(date).left(8));
}

QString dateAmount(const QString &days, const QString &date)
{
    const QDateTime moved = dateOrToday(date).addDays(Kiss::toInt32(days));
    const bool isDate = moved.isValid() && moved.date().year() >= 0 && moved.date().year() <= 9999;
    return isDate ? DateLib::stringWithDate(moved, QStringLiteral("yyyyMMdd")) : "";
}

QString dateTerm(const QString &end, const QString &start)
{
    const QDateTime from = dateOrToday(start);
    const QDateTime to = dateOrToday(end);
    return from.isValid() && to.isValid() ? QString::number(std::abs(DateLib::spanDaysFrom(from, to))) : "";
}

// Databases write times as "09:30:00", some with parts of a second behind.
QString timeDigits(const QString &text)
{
    return text.section(u'.', 0, 0).remove(u':');
}

// "093000" and the hours, minutes and seconds "013015" that are added to it or, for "-", taken from it.
QString timeTerm(const QString &time, const QString &term, const QString &sign)
{
    const QDateTime start = DateLib::timeWithString(time);
    if (!start.isValid() || !StringLib::isNumber(term))
        return "";
    const int length = Kiss::toInt32(term);
    const bool isMinus = sign == QLatin1String("-");
    if (isMinus && Kiss::toInt32(time) < length)
        return "";
    const qint64 seconds = length / 10000 * 3600 + length % 10000 / 100 * 60 + length % 100;
    return DateLib::stringWithDate(start.addSecs(isMinus ? -seconds : seconds), QStringLiteral("HHmmss"));
}

// Period 2 rounds to hundreds; -1 to no, -3 to two decimals. The method is down (D), up (U) or nearest.
QString round(const QString &value, const QString &periodText, const QString &method)
{
    const int period = Kiss::toInt32(periodText);
    if (value.isEmpty() || period == 0)
        return value;
    if (!StringLib::isNumber(value))
        return "";
    const int mode = method.startsWith(u'D', Qt::CaseInsensitive)   ? 1
                     : method.startsWith(u'U', Qt::CaseInsensitive) ? 2
                                                                    : 0;
    const qsizetype point = value.indexOf(u'.');
    if (period > 0) {
        const QString whole = point < 0 ? value : value.first(point);
        return whole.size() < period ? "0.0" : StringLib::handleInteger(whole, period, mode).section(u'.', 0, 0);
    }
    const qint64 decimals = -qint64(period) - 1;
    if (point < 0 || value.size() - point - 1 <= decimals)
        return value;
    return StringLib::handlePeriod(value, QString::number(decimals), mode);
}

// Both are "latitude,longitude" and more, the start also with a name behind.
QString funcToLocationDistance(const QString &from, const QString &to)
{
    const QStringList start = from.split(u',');
    const QStringList end = to.split(u',');
    if (start.size() < 3 || end.size() < 2)
        return "";
    for (const QString &degrees : {start[0], start[1], end[0], end[1]}) {
        if (!StringLib::isNumber(degrees.trimmed()))
            return "";
    }
    return QString::number(LocationLib::getLocationDistance(start, end), 'f', 0);
}

QString evaluate(const std::vector<Token> &list, const AtomMap *varMap, double start)
{
    // Functions take their arguments from fixed places, not from the stack.
    const auto text = [&list](size_t index) { return index < list.size() ? list[index].getTokenString() : ""; };
    const bool isIf = !list.empty() && typeOf(list.back()) == Compiler::If;
    TStack stack;
    for (const Token &token : list) {
        const int type = typeOf(token);
        switch (type) {
        case Token::Boolean:
            if (!isIf) // a boolean is one of the two values of an "if"
                break;
            [[fallthrough]];
        case Token::Name:
        case Token::Text:
        case Token::Number:
            stack.push(token.getTokenString(), token.getTokenKind());
            break;
        case Compiler::And:
        case Compiler::Or:
        case Compiler::Equal:
        case Compiler::NotEqual:
        case Compiler::NotEqualStored:
        case Compiler::Greater:
        case Compiler::GreaterEqual:
        case Compiler::GreaterEqualStored:
        case Compiler::Less:
        case Compiler::LessEqual:
        case Compiler::LessEqualStored: {
            const Token right = stack.pop();
            const Token left = stack.pop();
            stack.push(funcToRelation(type, left, right) ? "TRUE" : "FALSE", Token::Boolean);
            break;
        }
        case Compiler::Round:
            if (token.getTokenKind() == Token::Function || token.getTokenString() != QLatin1String("%"))
                return list.size() < 4 ? "" : round(text(0), text(1), text(2));
            [[fallthrough]]; // "%" between two operands is the remainder
        case Compiler::Plus:
        case Compiler::Minus:
        case Compiler::Multiply:
        case Compiler::Divide:
        case Compiler::Assign:
        case Compiler::Join: {
            const QString right = stack.pop().getTokenString();
            const QString left = stack.pop().getTokenString();
            stack.push(funcToArithmetic(type, left, right), Token::Number);
            break;
        }
        case Compiler::Negate:
            stack.push(uminus(stack.pop().getTokenString()), Token::Number);
            break;
        case Compiler::If: {
            const Token otherwise = stack.pop();
            const Token then = stack.pop();
            const Token condition = stack.pop();
            if (condition.getTokenKind() == Token::Boolean) {
                const bool isTrue = condition.getTokenString() == QLatin1String("TRUE");
                stack.push((isTrue ? then : otherwise).getTokenString(), Token::Text);
            }
            break;
        }
        case Compiler::Average:
        case Compiler::Max:
        case Compiler::Min:
        case Compiler::Sum:
            return funcToScroll(varMap, stack.pop().getTokenString(), type, start);
        case Compiler::DateAmount:
            return list.size() < 2 ? "" : dateAmount(text(1), text(0));
        case Compiler::DateTerm:
            return list.size() < 2 ? "" : dateTerm(text(0), text(1));
        case Compiler::TimeTerm:
            return timeTerm(timeDigits(text(1)), timeDigits(text(2)), text(0));
        case Compiler::Distance:
            return funcToLocationDistance(text(0), text(1));
        }
    }
    return stack.pop().getTokenString();
}

} // namespace

Calculate::Calculate(const DBMaster *, const CObArray &tokenList, const AtomMap *varMap, int row, double start)
    : m_strResult(evaluate(replaceRealValue(tokenList, varMap, row), varMap, start))
{}

bool Calculate::readsAllRows(const CObArray &tokenList)
{
    return std::ranges::any_of(tokenList.all<Token>(), [](const Token *token) { return isAggregate(*token); });
}

QString Calculate::summedColumn(const CObArray &tokenList)
{
    const std::vector<Token *> tokens = tokenList.all<Token>();
    const bool isSum = tokens.size() == 2 && typeOf(*tokens[1]) == Compiler::Sum;
    return isSum ? tokens[0]->getTokenString() : "";
}

QString Calculate::withoutZeros(const QString &result, int fieldLength)
{
    static const QRegularExpression number(R"(\A-?\d+\.(\d{0,10})\z)"), zeros(R"(\.?0*\z)");
    const auto match = number.match(result);
    const bool isResult = match.hasMatch() && (match.capturedLength(1) == 10 || result.size() == fieldLength);
    return isResult ? QString(result).remove(zeros) : result;
}
