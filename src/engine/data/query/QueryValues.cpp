#include "engine/data/query/QueryValues.h"

#include "engine/data/DBMaster.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/sql/SqlPieces.h"
#include "engine/data/sql/SqlText.h"
#include "engine/data/sql/WordSplit.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/AtomMap.h"
#include "engine/roles/RecordFile.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Information.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"

namespace {

const QString g_relation = QStringLiteral("스크롤관계설정_"); // in front of a name that ties a list to its record
const QString g_globalInfo = QStringLiteral("전역정보.");     // "global value"

// The splitter for what a piece of a statement holds.
WordSplit wordsOf(QStringView text)
{
    WordSplit words(text.toString());
    words.setSeparator(QStringLiteral("*+-=/,<>(){}[];\t\r\n \"'?#%"));
    return words;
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

// Blanks and remarks in front don't count.
bool beginsWithOperator(QStringView sql, int dbKind)
{
    for (const SqlPiece &piece : sqlPieces(sql, dbKind)) {
        const QStringView text = piece.text.trimmed();
        if (piece.kind != SqlPiece::Remark && !text.isEmpty())
            return piece.kind == SqlPiece::Code && QStringView(u"+-*/%").contains(text.front());
    }
    return false;
}

// Takes the place of a value without text. Nothing equals NULL, so a condition asks for it in its own way.
void appendNull(QString &sql, bool isCondition)
{
    const auto withoutBlanks = [&sql](qsizetype size) {
        while (size > 0 && isBlank(sql[size - 1]))
            --size;
        return size;
    };
    const qsizetype end = withoutBlanks(sql.size());
    const bool isEqual = end > 0 && sql[end - 1] == u'=' && (end < 2 || !QStringView(u"!*<>").contains(sql[end - 2]));
    if (isCondition && isEqual)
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
    if (!m_row.realDataList) {
        const RowScroll *rows = m_row.asker ? m_row.asker->getRowScroll() : nullptr;
        const bool isBeside = rows && m_row.asker->getScrollAtom() == scroll && rows->findColumn(plainName) >= 0;
        return Value{isBeside ? rows->getData(m_row.asker->rowIndex(), plainName, false)
                              : scroll->getColumnContentString(plainName, false)};
    }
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
    QString text = atom.getContentString(true);
    const QString loaded = m_row.isRecord ? m_pMaster->loadedText(atom.getFieldIndex()) : QString();
    if (!loaded.isNull() && text == StringLib::trimRight(m_pMaster->getFieldValue(atom.getFieldIndex(), true)))
        text = loaded; // else the widget has made something else of it, such as a position of an address
    Value value = ofField(atom, text);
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
    const QVariantList &cells = isWhere && m_row.keyList ? *m_row.keyList : *m_row.realDataList;
    const bool isNumber = name == atom.getScrollAtom()->getProperVar();
    if (!isNumber) {
        const int position = m_pMaster->getFieldMasterPos(atom.getFieldIndex());
        const QString cell = position >= 1 ? cellText(cells, position) : "";
        const bool isText = cell != u'?' && atom.getAttrib() && atom.getAttrib()->isCharType(); // such as an address
        const bool isFile = !cell.isEmpty() && !isText && sendsFiles() && dynamic_cast<const RecordFileOwner *>(&atom);
        return isFile ? Value{"?", true} : ofField(atom, cell);
    }
    if (m_row.isUpdateSerialNum && !(isWhere && atom.isLoadField()))
        return {QString::number(m_row.rowIndex + 1)};
    return {cellText(cells, 0).mid(2)}; // behind the flag
}

QueryValues::Value QueryValues::ofField(const CAtom &atom, const QString &text) const
{
    const auto *attrib = atom.getAttrib<InputScndAttrib>();
    const bool isDateTime = attrib && attrib->getType() == InputScndAttrib::DateTime;
    return {.text = isDateTime ? sqlDateTime(text, &m_source) : text,
            .isTextColumn = attrib && attrib->isCharType() && atom.isDBIO()};
}

bool QueryValues::sendsFiles() const
{
    const VudirERer *document = m_pMaster->getDocument();
    return document && DbHandler(document->appSetting()).speaksJson(m_source);
}

// Writing

QString QueryValues::exchange(const QString &sql, bool isWhere)
{
    if (!m_pMaster || (!sql.contains(u'#') && !sql.contains(u'?')))
        return sql;
    const QString statement = sql.left(sql.indexOf(QChar())); // as with its words
    const int dbKind = m_source.getDbKind();
    QString result;
    const auto append = [&](const QString &text, qsizetype end) { // of the value's name
        if (text.isEmpty())
            appendNull(result, isWhere && !beginsWithOperator(QStringView(statement).sliced(end), dbKind));
        else
            result += text;
    };
    for (const SqlPiece &piece : sqlPieces(statement, dbKind)) {
        if (piece.kind == SqlPiece::Remark) {
            result += piece.text;
            continue;
        }
        if (piece.kind == SqlPiece::Text || piece.kind == SqlPiece::DoubleQuoted) {
            append(quotedText(piece, isWhere), piece.start + piece.text.size());
            continue;
        }
        WordSplit words = wordsOf(piece.text);
        for (QString word; !(word = words.getNextWord()).isEmpty();) {
            const std::optional<Value> value = nextValue(words, word, isWhere);
            if (!value) {
                result += word;
                continue;
            }
            if (result.endsWith(u'-') && value->text.startsWith(u'-'))
                result += u' '; // two of them begin a remark
            const bool endsName = piece.kind == SqlPiece::Name && value->text.contains(piece.text.back());
            append(endsName ? "" : written(*value, false), piece.start + words.position());
        }
    }
    return result;
}

// The value of the name that begins with this word; nothing when no name does.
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

// A quoted text with its values. Empty when it has nothing but values without text.
QString QueryValues::quotedText(const SqlPiece &piece, bool isWhere)
{
    const QChar quote = piece.text.front();
    QString text = quote;
    QString file;
    bool hasValue = false;
    bool followsValue = false;
    const auto append = [&](const QString &part, bool isValue) {
        if (part.isEmpty())
            return;
        if (std::exchange(followsValue, isValue) || isValue)
            text += sealed(sqlGap(text, part, m_source));
        text += part;
    };
    WordSplit words = wordsOf(piece.text.sliced(1).chopped(piece.isClosed));
    for (QString word; !(word = words.getNextWord()).isEmpty();) {
        std::optional<Value> value = nextValue(words, word, isWhere);
        if (!value) {
            append(word, false);
        } else if (value->isWord && !value->text.startsWith(u'#')) {
            file = written(*value, false);
        } else {
            hasValue = hasValue || !value->isWord;
            // Only XML servers find a new key in a longer text. Elsewhere its markers would be stored.
            const bool isWhole = text.size() == 1 && words.isEndOfText();
            if (!isWhole && (m_source.isLocalDb() || sendsFiles()))
                value->newKeyPrefix = QString();
            append(written(*value, true), true);
        }
    }
    if (text.size() == 1)
        return !file.isEmpty() ? file : hasValue ? "" : piece.text.toString();
    if (piece.isClosed)
        text += quote;
    // Between double quotes a database takes a value for the name of a column, if it has one that is called so.
    return hasValue && quote == u'"' ? inSingleQuotes(text, m_source.getDbKind() == DataSourceInfo::MySql) : text;
}

QString QueryValues::written(const Value &value, bool isInText)
{
    if (value.isWord)
        return value.text.startsWith(u'#') ? value.text : sealed(value.text);
    if (value.text.isEmpty())
        return "";
    const QString literal =
        isInText ? sqlText(value.text, &m_source) : sqlLiteral(value.text, &m_source, value.isTextColumn);
    if (!value.newKeyPrefix.isNull() && std::exchange(m_pNewKey, nullptr)) {
        const QString number = value.text.sliced(value.newKeyPrefix.size());
        const QString text = sqlText(value.newKeyPrefix, &m_source) + "[<" + number + ">]";
        const bool isBare = isInText || literal == value.text;
        return sealed(isBare ? text : '\'' + text + '\'');
    }
    return sealed(literal);
}
