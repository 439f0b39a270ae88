#include "engine/data/query/QueryValues.h"

#include "engine/data/DBMaster.h"
#include "engine/data/sql/SqlText.h"
#include "engine/data/sql/WordSplit.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/AtomMap.h"
#include "engine/roles/RecordFile.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Information.h"
#include "foundation/values/Kiss.h"

namespace {

const QString g_relation = QStringLiteral("스크롤관계설정_"); // in front of a name that ties a list to its record
const QString g_globalInfo = QStringLiteral("전역정보.");     // "global value"

QString nextWord(WordSplit words)
{
    return words.getNextWord();
}

QString cellText(const QVariantList &cells, int column)
{
    const QVariant cell = cells.value(column);
    return cell.isValid() ? Kiss::toString(cell) : ""; // a row may end early
}

bool isBlank(QChar letter)
{
    return QStringView(u" \t\r\n").contains(letter);
}

// A remark may hold quotes, which begin no text, and names, which are none.
QString takeRemark(WordSplit &words, const QString &word, bool isMySql)
{
    WordSplit ahead = words;
    const QString start = word + ahead.getNextWord();
    const QString third = nextWord(ahead);
    const bool hasDashes = start == QLatin1String("--") && (!isMySql || third.isEmpty() || isBlank(third[0]));
    const bool isLine = hasDashes || (isMySql && start == QLatin1String("# "));
    if (!isLine && start != QLatin1String("/*"))
        return "";
    words = ahead;
    QString remark = start;
    const QLatin1String end(isLine ? "\n" : "*/");
    const auto isOpen = [&] { return remark.size() < start.size() + end.size() || !remark.endsWith(end); };
    for (QString next; isOpen() && !(next = words.getNextWord()).isEmpty();)
        remark += next;
    return remark;
}

// Takes the place of a value without text. Nothing equals NULL, so a condition asks for it in its own way.
void appendNull(QString &sql, bool isWhere, const WordSplit &words)
{
    const auto withoutBlanks = [&sql](qsizetype size) {
        while (size > 0 && isBlank(sql[size - 1]))
            --size;
        return size;
    };
    const qsizetype end = withoutBlanks(sql.size());
    const bool isEqual = end > 0 && sql[end - 1] == u'=' && (end < 2 || !QStringView(u"!*<>").contains(sql[end - 2]));
    if (isWhere && isEqual && !words.isNextExistOperator())
        sql = sql.left(withoutBlanks(end - 1)) + " IS NULL";
    else
        sql += "NULL";
}

// A text in double quotes, written anew.
QString inSingleQuotes(const QString &text, bool hasEscapes)
{
    QString result = "'";
    for (qsizetype i = 1; i < text.size(); ++i) {
        if (hasEscapes && text[i] == u'\\')
            result += text.mid(i++, 2);
        else if (text[i] == u'"')
            result += ++i < text.size() ? u'"' : u'\''; // a doubled one, or the last
        else
            result += text[i] == u'\'' ? QStringLiteral("''") : QString(text[i]);
    }
    return result;
}

} // namespace

QueryValues::QueryValues(DBMaster *master, int dbKind, const QueryRow &row, CAtom *newKey)
    : m_pMaster(master), m_source("", "", "", "", "", dbKind, 0), m_row(row), m_pNewKey(newKey)
{}

// Finding

std::optional<QueryValues::Value> QueryValues::find(const QString &variable, bool isWhere) const
{
    const Information *information = m_pMaster ? m_pMaster->getInformation() : nullptr;
    const AtomMap *atoms = information ? information->getProperVarMap(true) : nullptr;
    if (!atoms)
        return std::nullopt;
    QString name = QString(variable).replace(u'@', u'.');
    if (name.contains(u'.'))
        return ofColumn(name, isWhere);
    const bool isRelation = name.startsWith(g_relation);
    const QString plainName = isRelation ? name.sliced(g_relation.size()) : name;
    const CAtom *atom = atoms->lookup(plainName);
    if (!atom)
        return ofScript(name);
    const CAtom *scroll = atom->getScrollAtom();
    if (!scroll)
        return ofWidget(*atom, isRelation);
    if (!m_row.realDataList)
        return Value{scroll->getColumnContentString(plainName, false)};
    return ofRow(*atom, plainName, isWhere);
}

std::optional<QueryValues::Value> QueryValues::ofColumn(const QString &name, bool isWhere) const
{
    const CAtom *owner = m_pMaster->getInformation()->getProperVarMap(true)->lookup(name.section(u'.', 0, 0));
    if (!owner || isA(owner, AtomKind::Calendar))
        return ofScript(name);
    if (isWhere)
        return Value{'#' + name, true};
    return Value{owner->getColumnContentString(name.section(u'.', 1), true)};
}

std::optional<QueryValues::Value> QueryValues::ofScript(const QString &name) const
{
    VudirERer *document = m_pMaster->getDocument();
    if (!document)
        return std::nullopt;
    const int symbol = m_pMaster->scriptVarMap().lookup(name);
    if (symbol != -1)
        return Value{document->getSymbolValue(symbol)};
    const GlobalInfo *globalInfo = m_pMaster->globalInfo();
    if (globalInfo && globalInfo->containsGlobalInfo(name))
        return Value{globalInfo->lookupGlobalInfo(name)};
    return std::nullopt;
}

QueryValues::Value QueryValues::ofWidget(const CAtom &atom, bool isRelation) const
{
    const auto *owner = dynamic_cast<const RecordFileOwner *>(&atom);
    if (owner && sendsFiles() && owner->carriesFile())
        return {owner->recordFile().bytes.isEmpty() ? "NULL" : "?", true};
    Value value{atom.getContentString(true)};
    if (&atom == m_pNewKey && !isRelation && !value.text.isEmpty()) {
        const QString prefix = m_pMaster->getPrefix(atom.getFieldIndex());
        const QString number = atom.getContentString(false);
        if (sqlText(number, &m_source) == number) // whoever raises it reads up to the next marker or quote
            value.newKeyPrefix = !prefix.isEmpty() && value.text.startsWith(prefix) ? prefix : "";
    }
    return value;
}

// A cell of the row. The list itself stands for the row's number.
QueryValues::Value QueryValues::ofRow(const CAtom &atom, const QString &name, bool isWhere) const
{
    const QVariantList &cells = *m_row.realDataList;
    const bool isNumber = name == atom.getScrollAtom()->getProperVar();
    if (!isNumber) {
        const int position = m_pMaster->getFieldMasterPos(atom.getFieldIndex());
        const QString cell = position >= 1 ? cellText(cells, position) : "";
        const bool isText = cell != u'?' && atom.getAttrib() && atom.getAttrib()->isCharType(); // such as an address
        const bool isFile = !cell.isEmpty() && !isText && sendsFiles() && isA(&atom, AtomKind::Scan);
        return isFile ? Value{"?", true} : Value{cell};
    }
    if (m_row.isUpdateSerialNum && !(isWhere && atom.isLoadField()))
        return {QString::number(m_row.rowIndex + 1)};
    return {cellText(cells, 0).mid(2)}; // behind the flag
}

// Files travel beside a statement to servers that speak JSON.
bool QueryValues::sendsFiles() const
{
    const AppSetting *setting = m_pMaster->getDocument() ? m_pMaster->getDocument()->appSetting() : nullptr;
    return setting && setting->isJSONServer() && !m_source.isLocalDb();
}

// Writing

QString QueryValues::exchange(const QString &sql, bool isWhere)
{
    if (!m_pMaster || (!sql.contains(u'#') && !sql.contains(u'?')))
        return sql;
    WordSplit words(sql);
    words.setSeparator(QStringLiteral("*+-=/,<>(){}[];\t\r\n \"'?#%"));
    const bool isMySql = m_source.getDbKind() == DataSourceInfo::MySql;
    QString result;
    bool isInBrackets = false; // of a name, in which quotes mean nothing
    for (QString word; !(word = words.getNextWord()).isEmpty();) {
        if (!isMySql && (word == QLatin1String("[") || word == QLatin1String("]")))
            isInBrackets = word == QLatin1String("[");
        QString text = isInBrackets ? "" : takeRemark(words, word, isMySql);
        if (text.isEmpty() && !isInBrackets && (word == QLatin1String("'") || word == QLatin1String("\""))) {
            text = quotedText(words, word[0], isWhere);
        } else if (text.isEmpty()) {
            const std::optional<Value> value = nextValue(words, word, isWhere);
            if (value && result.endsWith(u'-') && value->text.startsWith(u'-'))
                result += u' '; // two of them begin a remark
            const bool endsName = value && isInBrackets && value->text.contains(u']');
            text = !value ? word : endsName ? "" : written(*value, false);
        }
        if (text.isEmpty())
            appendNull(result, isWhere, words);
        else
            result += text;
    }
    return result;
}

// The value of the name that begins with this word; nothing when none does.
std::optional<QueryValues::Value> QueryValues::nextValue(WordSplit &words, const QString &word, bool isWhere) const
{
    if (word.startsWith(g_globalInfo)) {
        const GlobalInfo *globalInfo = m_pMaster->globalInfo();
        return Value{globalInfo ? globalInfo->lookupGlobalInfo(word.section(u'.', 1, 1)) : ""};
    }
    const bool isEnclosed = word == QLatin1String("?");
    if (!isEnclosed && word != QLatin1String("#"))
        return std::nullopt;
    WordSplit ahead = words;
    const QString name = ahead.getNextWord();
    if (name.isEmpty() || (isEnclosed && ahead.getNextWord() != QLatin1String("?")))
        return std::nullopt;
    const std::optional<Value> value = find(name, isWhere);
    if (value)
        words = ahead;
    return value;
}

// Reads on to the closing quote. Empty when the text has nothing but values without text.
QString QueryValues::quotedText(WordSplit &words, QChar quote, bool isWhere)
{
    QString text = quote;
    QString file;
    bool hasValue = false;
    bool followsValue = false;
    bool isOpen = true;
    const auto append = [&](const QString &piece, bool isValue) {
        if (piece.isEmpty())
            return;
        if (std::exchange(followsValue, isValue) || isValue)
            text += sealed(sqlGap(text, piece, m_source));
        text += piece;
    };
    QString word;
    while (isOpen && !(word = words.getNextWord()).isEmpty()) {
        if (word == quote && !endsWithEscape(text)) {
            isOpen = nextWord(words) == quote;
            append(isOpen ? word + words.getNextWord() : word, false);
            continue;
        }
        std::optional<Value> value = nextValue(words, word, isWhere);
        if (!value) {
            append(word, false);
        } else if (value->isWord && !value->text.startsWith(u'#')) {
            file = written(*value, false);
        } else {
            hasValue = hasValue || !value->isWord;
            // Only XML servers find a new key in a longer text. Elsewhere its markers would be stored.
            if ((text.size() > 1 || nextWord(words) != quote) && (m_source.isLocalDb() || sendsFiles()))
                value->newKeyPrefix = QString();
            if (endsWithEscape(text))
                text += u'\\'; // else it would take the first letter of the value along
            append(written(*value, true), true);
        }
    }
    if (text.size() == (isOpen ? 1 : 2))
        return !file.isEmpty() ? file : hasValue ? "" : text;
    // Between double quotes a database takes a value for the name of a column, if it has one that is called so.
    return hasValue && quote == u'"' ? inSingleQuotes(text, m_source.getDbKind() == DataSourceInfo::MySql) : text;
}

QString QueryValues::written(const Value &value, bool isInText)
{
    if (value.isWord)
        return value.text.startsWith(u'#') ? value.text : sealed(value.text);
    if (value.text.isEmpty())
        return "";
    if (!value.newKeyPrefix.isNull() && std::exchange(m_pNewKey, nullptr)) {
        const QString number = value.text.sliced(value.newKeyPrefix.size());
        const QString text = sqlText(value.newKeyPrefix, &m_source) + "[<" + number + ">]";
        const bool isBare = isInText || sqlLiteral(value.text, &m_source) == value.text;
        return sealed(isBare ? text : '\'' + text + '\'');
    }
    return sealed(isInText ? sqlText(value.text, &m_source) : sqlLiteral(value.text, &m_source));
}

// In MySQL an odd number of backslashes takes the next letter as it is.
bool QueryValues::endsWithEscape(const QString &text) const
{
    if (m_source.getDbKind() != DataSourceInfo::MySql)
        return false;
    qsizetype count = 0;
    while (count < text.size() && text[text.size() - 1 - count] == u'\\')
        ++count;
    return count % 2 == 1;
}
