/*
 * Writes a compiled script as a flat run of records whose fields depend on a version number. The
 * tables go out in a fixed order: outer block, statements, symbols, texts, with a count before
 * each list. Statements that open a scope carry a block of their own, written by the same code as
 * the outer one. A field written at the wrong version or out of order shifts all that follows it.
 */
#include "samples/writer/ScriptTables.h"

namespace sample {

namespace {

// Writes the records of one script; which fields they have depends on its version.
class Writer
{
public:
    Writer(Archive &archive, int version) : m_archive(archive), m_version(version) {}

    void tables(const ScriptTables &tables);

private:
    void step(int next);
    void serverExecute(const char *component);
    void ids(const QList<int> &list);
    void block(const ScriptBlock &block);
    void item(const ScriptItem &item);
    void statement(const ScriptStatement &statement);
    void symbol(const ScriptSymbol &symbol);

    Archive &m_archive;
    int m_version;
};

// The two tests are independent. At version 8 with a component version of 100 both fields are
// written; at version 6 or 7, only the boolean.
void Writer::serverExecute(const char *component)
{
    if (m_version == 6 || m_version == 7 || m_archive.version(component) == 100)
        m_archive.boolean(false);
    if (m_version >= 8)
        m_archive.int32(0);
}

void Writer::step(int next)
{
    m_archive.int32(next);
    serverExecute("__ExeCore");
}

void Writer::ids(const QList<int> &list)
{
    m_archive.int32(int(list.size()));
    for (int id : list)
        m_archive.value(id);
}

// The number of variables isn't written here: statement() adds it for its own block, and the outer
// block goes without.
void Writer::block(const ScriptBlock &block)
{
    m_archive.int32(int(block.items.size()));
    for (const ScriptItem &element : block.items)
        item(element);
    m_archive.int32(int(block.expressions.size()));
    for (const QList<int> &expression : block.expressions) {
        // An expression starts with the same fields as a statement but has no successor, hence -1.
        step(-1);
        ids(expression);
    }
}

void Writer::item(const ScriptItem &item)
{
    using Kind = ScriptItem::Kind;
    const Kind kind = item.kind;
    m_archive.int32(kind);
    // Versions 1 to 9 give the statement number 16 bits, so it must stay below 32768 there; below
    // version 1 it is left out.
    if (m_version >= 10)
        m_archive.int32(item.statement);
    else if (m_version >= 1)
        m_archive.int16(item.statement);
    m_archive.int32(item.symbol);
    if (m_version >= 2)
        m_archive.int32(item.line);

    if (kind == Kind::Operator || kind == Kind::Id)
        return;
    if (kind == Kind::Format)
        return ids(item.args);
    const bool isNamedMethod = kind == Kind::NamedMethod || kind == Kind::NamedMethodEx || kind == Kind::RowMethod ||
                               kind == Kind::RowMethodEx;
    // Arguments come before the object and member numbers, so this has to stay ahead of them.
    if (kind == Kind::Call || kind == Kind::Method || kind == Kind::MemberOfMethod || isNamedMethod)
        ids(item.args);
    if (kind == Kind::Call)
        return;
    m_archive.int32(item.object).int32(item.member);
    switch (kind) {
    case Kind::MemberOfMember:
    case Kind::MemberOfMethod:
    case Kind::NamedMemberEx:
    case Kind::NamedMethodEx:
    case Kind::RowMemberEx:
    case Kind::RowMethodEx:
        // The flag keeps an empty argument list apart from none: true is followed by a count of 0,
        // false by nothing.
        m_archive.int32(item.memberEx).boolean(item.hasArgsEx);
        if (item.hasArgsEx)
            ids(item.argsEx);
        break;
    default:
        break;
    }
    // The range test relies on the four row kinds being neighbours in the enum. The kinds are also
    // stored as numbers, so reordering them changes the file.
    if (kind >= Kind::RowMember && kind <= Kind::RowMethodEx)
        m_archive.int32(item.row);
    if (kind == Kind::RowMember && m_version >= 5)
        m_archive.int32(-1);
}

void Writer::statement(const ScriptStatement &statement)
{
    using Kind = ScriptStatement::Kind;
    m_archive.int32(statement.kind);
    // An empty statement consists of its kind alone, without even a successor.
    if (statement.kind == Kind::Empty)
        return;
    step(statement.next);
    switch (statement.kind) {
    case Kind::Function:
    case Kind::If:
    case Kind::While:
        block(statement.block);
        // After the count comes one set of version fields for each variable; at versions where
        // serverExecute() writes nothing, the count stands alone.
        m_archive.int32(statement.block.variables);
        for (int i = 0; i < statement.block.variables; ++i)
            serverExecute("__Symbol");
        if (statement.kind != Kind::Function)
            m_archive.int32(statement.condition).int32(statement.branch);
        else if (m_version >= 7)
            m_archive.int32(0);
        break;
    case Kind::Assign:
        m_archive.int32(statement.target).int32(statement.value);
        break;
    default:
        break;
    }
}

void Writer::symbol(const ScriptSymbol &symbol)
{
    m_archive.int32(symbol.kind);
    serverExecute("__Symbol");
    switch (symbol.kind) {
    case ScriptSymbol::Constant:
        // A type number precedes the value: 3 for text, 2 for a double, 1 for the rest. A bool
        // that is true thus becomes 1, 1, and a value without a type 1, 0.
        if (symbol.value.typeId() == QMetaType::QString)
            m_archive.int32(3).text(symbol.value.toString());
        else if (symbol.value.typeId() == QMetaType::Double)
            m_archive.int32(2).float64(symbol.value.toDouble());
        else
            m_archive.int32(1).int32(symbol.value.toInt());
        break;
    case ScriptSymbol::Function:
        m_archive.text(symbol.name).int32(symbol.statement);
        if (m_version >= 4)
            m_archive.int32(symbol.line);
        break;
    case ScriptSymbol::Field:
        m_archive.text(symbol.name);
        break;
    case ScriptSymbol::Variable:
        break;
    }
}

void Writer::tables(const ScriptTables &tables)
{
    step(tables.first);
    block(tables.block);
    m_archive.int32(int(tables.statements.size()));
    for (const ScriptStatement &element : tables.statements)
        statement(element);
    m_archive.int32(int(tables.symbols.size()));
    for (const ScriptSymbol &element : tables.symbols)
        symbol(element);
    // The map of variables is not written; it exists in memory only.
    m_archive.texts(tables.texts);
}

} // namespace

void ScriptTables::write(Archive &archive, int version) const
{
    Writer(archive, version).tables(*this);
}

} // namespace sample
