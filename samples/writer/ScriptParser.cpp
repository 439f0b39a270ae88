/*
 * Translates the script language into flat tables of symbols, statements and expressions. The
 * constructor cuts the text into tokens; parse() then numbers the functions and reads the tokens
 * once by recursive descent. Statements are linked by index: m_ends holds those whose successor is
 * still unknown, and append() leads them to the next one. Items and expressions go into the block
 * of the innermost scope, which closeScope() hands to the statement that opened it. An error in
 * the script ends the program through fail().
 */
#include "samples/writer/ScriptParser.h"

#include <QHash>

#include <algorithm>

namespace sample {

namespace {

// The values are indexes into the symbol table, where parse() reserves the first places for them
// before any other symbol is added. reference() relies on that and uses them directly as symbols.
enum ServerSymbol { BuiltIns, GlobalScript, ThisForm, ParentForm, ServerSymbolCount };

// What stands after "on"; other events go by their number.
const QHash<QString, int> events = {
    {"open", 34},  {"close", 35}, {"saved", 41}, {"searched", 42}, {"longPress", 50}, {"select", 52},
    {"click", 53}, {"focus", 55}, {"leave", 56}, {"readEnd", 68},  {"change", 98},
};

// Short names of members. The number of a member may always stand in their place.
const QHash<QString, int> memberNames = {
    // widgets
    {"value", 203},
    {"disabled", 253},
    {"title", 279},
    {"hidden", 286},
    // variables, tables and databases
    {"at", 0},
    {"count", 1},
    {"length", 5},
    {"search", 10},
    {"execute", 11},
    {"begin", 13},
    {"commit", 14},
    {"rollBack", 15},
    {"close", 16},
};

// reference() takes one of these names only if a bracket follows, and only after it has found no
// variable or script function of that name.
const QHash<QString, int> builtIns = {
    {"CreateObject", 0},
    {"Registry", 1},
    {"ShowMessage", 2},
    {"Encrypt", 3},
    {"FormatString", 4},
    {"CurrentDate", 5},
    {"CurrentTime", 6},
    {"CalcDate", 7},
    {"CalcTime", 8},
    {"Report", 11},
    {"GetRgb", 12},
    {"GetDatabase", 13},
    {"GetASCII", 14},
    {"Global", 16},
    {"TimeCheck", 17},
    {"FileOpen", 18},
    {"ShellExecute", 19},
    {"LoginInfo", 20},
    {"Abs", 26},
    {"FileIO", 27},
    {"GetChar", 28},
    {"SystemInformation", 30},
    {"CreateDirectory", 32},
    {"DeleteDirectory", 33},
    {"MoveToDirectory", 34},
    {"RenameDirectory", 35},
    {"IsExistDirectory", 36},
    {"CopyDirectory", 38},
    {"ExcelImport", 42},
    {"openServerFile", 46},
    {"UploadFile", 47},
    {"deleteFile", 50},
    {"FileImport", 53},
    {"CheckVaildDate", 54},
    {"CheckValidTime", 55},
    {"MakeSQLString", 56},
    {"DateTypeReplace", 57},
    {"GetServerDateTime", 58},
    {"TimeConvert", 59},
    {"CreateHashTable", 60},
    {"MailService", 68},
    {"WebCookieIO", 81},
    {"ClipBoardCopy", 84},
    {"ContactSearch", 85},
    {"ContactInsert", 87},
    {"WebServiceRequest", 88},
    {"CreateJsonObject", 89},
    {"ShowNotification", 90},
    {"CreateAnnotation", 92},
    {"MapGeoPoint", 93},
    {"DeviceControl", 95},
    {"SMSService", 98},
    {"KakaotalkService", 99},
    {"YoutubeVideoUrl", 100},
    {"OpenAuthorization", 101},
    {"CreateRoute", 102},
    {"CommonRegistry", 103},
    {"StoreMove", 104},
    {"GPSSetting", 105},
    {"MockLocations", 106},
    {"Encoding", 107},
    {"Decoding", 108},
    {"IsRoutin", 114},
    {"GetResolution", 115},
    {"ZorelShellExecute", 116},
    {"ModifyServer", 118},
    {"NetworkCheck", 119},
    {"GetPlatformTTSEngine", 200},
    {"SpeechRecordingStart", 202},
    {"SpeechRecordingStop", 203},
    {"SpeechRecordRead", 204},
    {"TranslatorConfig", 205},
    {"TranslationStart", 206},
    {"RecordDataDelete", 207},
    {"TextToSpeech", 208},
    {"InitTextToSpeech", 209},
    {"InitSensorManager", 210},
    {"ExecuteVibration", 211},
    {"ExecuteRingtone", 212},
    {"NfcPushMessage", 214},
    {"BeamWriteFile", 215},
    {"BeamReadFile", 216},
    {"BluetoothPairing", 217},
    {"BluetoothAccept", 218},
    {"SpeechRecordTranslate", 219},
    {"CreateVariableServer", 220},
    {"BookmartTimeSpan", 223},
    {"BookmarkRecentPage", 224},
    {"DatabaseChangeModuleKey", 225},
    {"ShowToastMessage", 226},
    {"SharePreferences", 227},
    {"Random", 306},
    {"ExecuteVariableServer", 307},
    {"MMSFileUpload", 308},
    {"FolderAuthority", 309},
    {"ShowNotificationChannel", 310},
    {"FirebaseAddUser", 314},
    {"ShowSnackBarMessage", 315},
    {"AppExit", 316},
    {"batteryOptimizations", 317},
};

// One sign between two operands. operation() starts at level 0 and goes up, so signs of a higher
// level are grouped first.
struct Operator
{
    const char *sign;
    int code;
    int level; // a higher one binds closer
};
constexpr Operator operators[] = {
    {"||", 13, 0}, {"&&", 12, 1}, {"==", 6, 2}, {"!=", 11, 2}, {"<=", 9, 2}, {">=", 10, 2}, {"<", 7, 2},  {">", 8, 2},
    {"&", 5, 3},   {"+", 0, 4},   {"-", 1, 4},  {"*", 2, 5},   {"/", 3, 5},  {"%", 4, 5},   {"^", 15, 6},
};
// Has to equal the greatest level in the table, since operation() goes on to single operands above
// it and would never try a sign with a higher one.
constexpr int highestLevel = 6;
// Takes one operand. It stands outside the table because "-" between two operands is a different
// operator, with code 1.
constexpr int negation = 14;

} // namespace

ScriptParser::ScriptParser(const QString &text, const QMap<QString, int> &widgets) : m_widgets(widgets)
{
    split(text);
}

// The order of the first steps matters: the reserved symbols need the lowest indexes, and the
// functions need theirs before the first statement is read. Scope -1 stands for the outermost
// level, whose block becomes that of the tables themselves.
ScriptTables ScriptParser::parse()
{
    m_tables.symbols.resize(ServerSymbolCount);
    nameFunctions();
    openScope(-1);
    while (token().kind != Token::End) {
        if (take("function"))
            function(takeName());
        else if (take("on"))
            function(eventHandler());
        else
            statement();
    }
    // Statements outside functions end with the one that yields itself: a While without condition and body.
    if (m_tables.first != -1)
        append(ScriptStatement::While);
    // Fields share this scope with the variables but are symbols of another kind, so they are left
    // out.
    for (const auto &[name, symbol] : m_scopes.last().variables.asKeyValueRange()) {
        if (m_tables.symbols[symbol].kind == ScriptSymbol::Variable)
            m_tables.variables[name] = symbol;
    }
    closeScope();
    return m_tables;
}

// Words

void ScriptParser::split(const QString &text)
{
    static const QStringList longSigns = {"||", "&&", "==", "!=", "<=", ">="};
    const auto isWord = [](QChar c) { return c.isLetterOrNumber() || c == '_'; };
    int line = 1;
    for (int at = 0; at < text.size();) {
        const QChar first = text[at];
        Token token{Token::Sign, first, line};
        int end = at + 1;
        if (first.isSpace()) {
            line += first == '\n';
            at = end;
            continue;
        }
        // The line break that ends a comment is left in place, so that the branch for blanks above
        // counts it.
        if (text.mid(at, 2) == "//") {
            while (at < text.size() && text[at] != '\n')
                ++at;
            continue;
        }
        if (first == '"') {
            token = {Token::Text, "", line};
            for (; end < text.size() && text[end] != '"'; ++end) {
                if (text[end] == '\\' && ++end < text.size() && text[end] == 'n')
                    token.text += '\n';
                else if (end < text.size())
                    token.text += text[end];
            }
            ++end;
        } else if (first.isDigit()) {
            // Behind a point stands the number of a member, which has no decimals.
            const bool isMember =
                !m_tokens.isEmpty() && m_tokens.last().text == "." && m_tokens.last().kind == Token::Sign;
            // "1.5" is one number, but "x.1.5" becomes x, point, 1, point, 5: a member of a
            // member.
            while (end < text.size() && (text[end].isDigit() || (text[end] == '.' && !isMember)))
                ++end;
            token = {Token::Number, text.mid(at, end - at), line};
        } else if (isWord(first)) {
            while (end < text.size() && isWord(text[end]))
                ++end;
            token = {Token::Name, text.mid(at, end - at), line};
        } else if (longSigns.contains(text.mid(at, 2))) {
            token.text = text.mid(at, 2);
            end = at + 2;
        }
        m_tokens.append(token);
        at = end;
    }
    m_tokens.append({Token::End, "end of the script", line});
}

// qFatal() does not return, so callers go on without a branch for the error. The message shows the
// current token, which is why some callers step back before they call this.
void ScriptParser::fail(const QString &what) const
{
    qFatal("Script, line %d: %s at \"%s\"", token().line, qPrintable(what), qPrintable(token().text));
}

const ScriptParser::Token &ScriptParser::token(int ahead) const
{
    // Positions behind the last token give the End token, so looking ahead needs no check of the
    // size.
    return m_tokens[std::min<int>(m_at + ahead, int(m_tokens.size()) - 1)];
}

// Moves on only if the word fits. Texts in quotes never do, so "if" as a text is not taken for the
// keyword.
bool ScriptParser::take(const QString &word)
{
    if ((token().kind != Token::Name && token().kind != Token::Sign) || token().text != word)
        return false;
    ++m_at;
    return true;
}

void ScriptParser::expect(const QString &word)
{
    if (!take(word))
        fail("Expected " + word);
}

QString ScriptParser::takeName()
{
    if (token().kind != Token::Name)
        fail("Expected a name");
    return m_tokens[m_at++].text;
}

// "open", "42", "GO.click" or "GO.53"
QString ScriptParser::eventHandler()
{
    // Makes the name under which the handler's function is stored. "click" gives "IM53", and
    // "GO.click" gives "7_53" if the script index of GO is 7.
    QString widget;
    if (token(1).text == ".") {
        widget = takeName();
        if (!m_widgets.contains(widget))
            fail("No widget " + widget);
        expect(".");
    }
    const Token event = token();
    ++m_at;
    const int id = event.kind == Token::Number ? event.text.toInt() : events.value(event.text, -1);
    if (id < 0)
        fail("No event " + event.text);
    return widget.isEmpty() ? QStringLiteral("IM%1").arg(id) : QStringLiteral("%1_%2").arg(m_widgets[widget]).arg(id);
}

// Functions may be called above the place where they stand, so their symbols come first.
void ScriptParser::nameFunctions()
{
    for (int i = 0; i + 1 < m_tokens.size(); ++i) {
        if (m_tokens[i].kind != Token::Name || m_tokens[i].text != "function")
            continue;
        // The statement stays -1 until function() reaches the body and fills it in.
        m_functions[m_tokens[i + 1].text] = int(m_tables.symbols.size());
        m_tables.symbols.append({ScriptSymbol::Function, {}, m_tokens[i + 1].text, -1, m_tokens[i].line});
    }
}

// Statements

void ScriptParser::function(const QString &name)
{
    // Handlers of events come without a symbol, as nameFunctions() looks only for the word
    // "function".
    if (!m_functions.contains(name)) {
        m_functions[name] = int(m_tables.symbols.size());
        m_tables.symbols.append({ScriptSymbol::Function, {}, name, -1, token().line});
    }
    m_function = m_functions[name];
    // A function interrupts the statements around it. Their open ends are set aside here and
    // restored below, so the statement behind the function follows the one before it.
    const QList<int> endsOutside = m_ends;
    // Created without a link from any statement, because a function is reached through its symbol.
    const int start = create(ScriptStatement::Function);
    m_tables.symbols[m_function].statement = start;
    m_ends = {start};
    openScope(start);
    if (take("(")) {
        while (!take(")")) {
            Scope &scope = m_scopes.last();
            // Parameters take the first variable numbers of the function's block in their order;
            // variables declared directly in the body continue the count.
            scope.variables[takeName()] = scope.block.variables++;
            if (token().text != ")")
                expect(",");
        }
    }
    body();
    // Both the normal end of the body and every return lead to this one statement.
    leadTo(m_returns, append(ScriptStatement::EndFunction));
    closeScope();
    m_returns.clear();
    m_ends = endsOutside;
    m_function = -1;
}

void ScriptParser::body()
{
    expect("{");
    while (!take("}"))
        statement();
}

void ScriptParser::statement()
{
    // Only body() can get here with the End token, as parse() stops at it, so a closing bracket is
    // what the script lacks.
    if (token().kind == Token::End)
        fail("Expected }");
    if (take("if"))
        return condition();
    if (take("while"))
        return loop();
    if (take("var"))
        return declaration();
    if (take("field")) {
        // A field belongs to the outermost scope wherever it is declared. Its index is the size of
        // the table before the symbol is added, and the name is read ahead because takeName()
        // moves on.
        m_scopes.first().variables[token().text] = int(m_tables.symbols.size());
        m_tables.symbols.append({ScriptSymbol::Field, {}, takeName()});
    } else if (take("break")) {
        // Nothing may follow a break directly, so the open ends are cleared. loop() later leads
        // the collected breaks to its EndWhile.
        m_breaks.append(append(ScriptStatement::Break));
        m_ends.clear();
    } else if (take("continue")) {
        append(ScriptStatement::Continue);
        m_ends.clear();
    } else if (take("return")) {
        if (token().text != ";") {
            // The result is assigned to the function's own symbol, so "return x;" makes two
            // statements: an Assign and a Return.
            ScriptItem result;
            result.symbol = m_function;
            assign(&result, expression());
        }
        m_returns.append(append(ScriptStatement::Return));
        m_ends.clear();
    } else {
        // A name begins both an assignment and a call that stands alone; the sign behind it
        // decides. Without "=" the item itself becomes the whole expression.
        const ScriptItem item = reference();
        if (take("="))
            assign(&item, expression());
        else
            assign(nullptr, expressionOf({addItem(item)}));
    }
    expect(";");
}

void ScriptParser::declaration()
{
    Scope &scope = m_scopes.last();
    const QString name = takeName();
    ScriptItem variable;
    variable.statement = scope.statement;
    // In the outermost scope a variable gets a symbol of its own. In any other it gets a number
    // that counts only within its block, and the item needs the statement of that block to be
    // found again.
    if (scope.statement == -1) {
        variable.symbol = int(m_tables.symbols.size());
        m_tables.symbols.append(ScriptSymbol());
    } else {
        variable.symbol = scope.block.variables++;
    }
    scope.variables[name] = variable.symbol;
    if (take("="))
        assign(&variable, expression());
    expect(";");
}

// Reads a whole chain of if and else. Each part is an If with its own EndIf, and "branch" points
// to the part to try next. For "if (a) {} else {}" the first If branches to the second, which has
// no condition and branch -1. Without an else, the last If branches to its own EndIf.
void ScriptParser::condition()
{
    QList<int> ends;
    int branch = append(ScriptStatement::If);
    for (bool hasCondition = true;;) {
        const int start = branch;
        m_ends = {start};
        // Opened before the condition is read, because an expression is stored in the innermost
        // block and this one has to belong to the If.
        openScope(start);
        if (hasCondition) {
            expect("(");
            m_tables.statements[start].condition = expression();
            expect(")");
        }
        body();
        const int end = append(ScriptStatement::EndIf);
        closeScope();
        ends.append(end);
        if (!hasCondition || !take("else")) {
            m_tables.statements[start].branch = hasCondition ? end : -1;
            break;
        }
        hasCondition = take("if");
        // Created, not appended: only the branch of the part before leads here, never the end of
        // its body.
        branch = create(ScriptStatement::If);
        m_tables.statements[start].branch = branch;
    }
    // The next statement follows the EndIf of whichever part has run, so all of them are left
    // open.
    m_ends = ends;
}

void ScriptParser::loop()
{
    // Breaks belong to the innermost loop. Those of an outer loop are set aside and come back
    // after this one.
    const QList<int> breaksOutside = m_breaks;
    m_breaks.clear();
    const int start = append(ScriptStatement::While);
    openScope(start);
    expect("(");
    m_tables.statements[start].condition = expression();
    expect(")");
    body();
    closeScope();
    // The last statement of the body has no successor, which sends the loop back to its condition.
    const int end = create(ScriptStatement::EndWhile);
    // Both a condition that fails and a break go on at the EndWhile.
    m_tables.statements[start].branch = end;
    leadTo(m_breaks, end);
    m_breaks = breaksOutside;
    m_ends = {end};
}

// A call that stands alone has no target.
void ScriptParser::assign(const ScriptItem *target, int value)
{
    const int item = target ? addItem(*target) : -1;
    const int statement = append(ScriptStatement::Assign);
    m_tables.statements[statement].target = item;
    m_tables.statements[statement].value = value;
}

int ScriptParser::create(ScriptStatement::Kind kind)
{
    ScriptStatement statement;
    statement.kind = kind;
    m_tables.statements.append(statement);
    return int(m_tables.statements.size()) - 1;
}

int ScriptParser::append(ScriptStatement::Kind kind)
{
    const int statement = create(kind);
    leadTo(m_ends, statement);
    m_ends = {statement};
    return statement;
}

// Index -1 stands for the start of the script, whose successor is the first statement of the
// tables.
void ScriptParser::leadTo(const QList<int> &from, int to)
{
    for (int statement : from)
        (statement == -1 ? m_tables.first : m_tables.statements[statement].next) = to;
}

void ScriptParser::openScope(int statement)
{
    m_scopes.append({statement, {}, {}});
}

void ScriptParser::closeScope()
{
    const Scope scope = m_scopes.takeLast();
    (scope.statement == -1 ? m_tables.block : m_tables.statements[scope.statement].block) = scope.block;
}

// Expressions

int ScriptParser::expression()
{
    // The list is local because arguments are expressions too. In "f(a + 1) * 2" the inner one is
    // stored first under its own number, and the outer list gets only the call, the 2 and the
    // sign.
    QList<int> items;
    operation(items, 0);
    return expressionOf(items);
}

int ScriptParser::expressionOf(const QList<int> &items)
{
    ScriptBlock &block = m_scopes.last().block;
    block.expressions.append(items);
    return int(block.expressions.size()) - 1;
}

// Puts the items in postfix order: "a + b * 2" becomes a, b, 2, *, +. The right side is read one
// level higher, so equal levels group from the left and "1 - 2 - 3" becomes 1, 2, -, 3, -.
void ScriptParser::operation(QList<int> &items, int level)
{
    if (level > highestLevel)
        return operand(items);
    operation(items, level + 1);
    for (;;) {
        const auto found = std::find_if(std::begin(operators), std::end(operators), [&](const Operator &candidate) {
            return candidate.level == level && token().kind == Token::Sign && token().text == candidate.sign;
        });
        if (found == std::end(operators))
            return;
        ++m_at;
        operation(items, level + 1);
        ScriptItem item;
        item.kind = ScriptItem::Operator;
        item.symbol = found->code;
        items.append(addItem(item));
    }
}

void ScriptParser::operand(QList<int> &items)
{
    const Token first = token();
    if (take("(")) {
        operation(items, 0);
        return expect(")");
    }
    // The minus binds closer than any sign in the table, as it takes a single operand: "-2 ^ 2"
    // becomes 2, negation, 2, ^.
    if (take("-")) {
        operand(items);
        ScriptItem item;
        item.kind = ScriptItem::Operator;
        item.symbol = negation;
        items.append(addItem(item));
        return;
    }
    // A text before a point or a square bracket is the name of a widget and is left to
    // reference().
    const bool isWidget = token(1).kind == Token::Sign && (token(1).text == "." || token(1).text == "[");
    if (first.kind == Token::Number) {
        ++m_at;
        const bool isWhole = !first.text.contains('.');
        items.append(addItem(constant(isWhole ? QVariant(first.text.toInt()) : QVariant(first.text.toDouble()))));
    } else if (first.kind == Token::Text && !isWidget) {
        ++m_at;
        items.append(addItem(constant(first.text)));
    } else if (take("true")) {
        // Truth values are whole numbers here and share the symbol of the constant 1 or 0.
        items.append(addItem(constant(1)));
    } else if (take("false")) {
        items.append(addItem(constant(0)));
    } else if (take("format")) {
        items.append(addItem(format()));
    } else {
        items.append(addItem(reference()));
    }
}

ScriptItem ScriptParser::reference()
{
    static const QHash<QString, int> servers = {
        {"system", BuiltIns}, {"global", GlobalScript}, {"form", ThisForm}, {"parent", ParentForm}};
    if (token().kind == Token::Text)
        return widgetByName(m_tokens[m_at++].text);

    const QString name = takeName();
    ScriptItem item;
    // The search runs from the innermost scope outwards, so an inner variable hides an outer one,
    // a function or a widget of the same name.
    const auto scope = std::find_if(m_scopes.rbegin(), m_scopes.rend(),
                                    [&](const Scope &candidate) { return candidate.variables.contains(name); });
    if (scope != m_scopes.rend()) {
        item.statement = scope->statement;
        item.symbol = scope->variables[name];
    } else if (m_functions.contains(name)) {
        item.symbol = m_functions[name];
        // Without a bracket the name stands for the function's symbol itself.
        if (token().text == "(") {
            item.kind = ScriptItem::Call;
            item.args = arguments();
            return item;
        }
    } else if (builtIns.contains(name) && token().text == "(") {
        item.kind = ScriptItem::Method;
        item.symbol = BuiltIns;
        item.member = builtIns[name];
        item.args = arguments();
    } else if (name == "global") {
        // The functions of the global script are called by name.
        expect(".");
        item.kind = ScriptItem::NamedMethod;
        item.symbol = GlobalScript;
        // The index is taken before the name is added, so it points to the text that follows.
        item.object = int(m_tables.texts.size());
        item.member = 0;
        m_tables.texts.append(takeName());
        item.args = arguments();
    } else if (servers.contains(name)) {
        item.symbol = servers[name];
    } else if (m_widgets.contains(name)) {
        item.symbol = ThisForm;
        item.object = m_widgets[name];
        if (token().text != ".")
            fail("Expected a member of " + name);
    } else {
        // Steps back so that the message names the unknown word and not the one behind it.
        --m_at;
        fail("Unknown name");
    }
    members(item);
    return item;
}

// "NAME".value and "NAME"[2].value
ScriptItem ScriptParser::widgetByName(const QString &name)
{
    // The name is not looked up among the widgets given to the parser; it goes into the texts, and
    // the item keeps its index. A row in square brackets is kept as the number of an expression.
    ScriptItem item;
    item.kind = ScriptItem::NamedMember;
    item.symbol = ThisForm;
    item.object = int(m_tables.texts.size());
    m_tables.texts.append(name);
    if (take("[")) {
        item.kind = ScriptItem::RowMember;
        item.row = expression();
        expect("]");
    }
    if (token().text != ".")
        fail("Expected a member of " + name);
    members(item);
    return item;
}

// Reads at most two members, and the kind of the item records the form. "GO.value" turns Id into
// Member; "GO.at(1).value" turns it into Method and then into MemberOfMethod, with 203 as second
// member. Items that come in as a method already have their first member and can take only the
// second.
void ScriptParser::members(ScriptItem &item)
{
    using Item = ScriptItem;
    static const QMap<Item::Kind, Item::Kind> asMethod = {
        {Item::Id, Item::Method}, {Item::NamedMember, Item::NamedMethod}, {Item::RowMember, Item::RowMethod}};
    static const QMap<Item::Kind, Item::Kind> withSecond = {
        {Item::Member, Item::MemberOfMember},     {Item::Method, Item::MemberOfMethod},
        {Item::NamedMember, Item::NamedMemberEx}, {Item::NamedMethod, Item::NamedMethodEx},
        {Item::RowMember, Item::RowMemberEx},     {Item::RowMethod, Item::RowMethodEx}};

    if (item.kind == Item::Id || item.kind == Item::NamedMember || item.kind == Item::RowMember) {
        if (!take("."))
            return;
        item.member = member();
        if (token().text == "(") {
            item.kind = asMethod[item.kind];
            item.args = arguments();
        } else if (item.kind == Item::Id) {
            item.kind = Item::Member;
        }
    }
    if (!take("."))
        return;
    item.kind = withSecond[item.kind];
    item.memberEx = member();
    // Tells a second member with empty brackets from one without brackets, as both leave the list
    // of arguments empty.
    item.hasArgsEx = token().text == "(";
    if (item.hasArgsEx)
        item.argsEx = arguments();
}

int ScriptParser::member()
{
    const Token name = m_tokens[m_at++];
    if (name.kind == Token::Number)
        return name.text.toInt();
    if (!memberNames.contains(name.text)) {
        --m_at;
        fail("Unknown member");
    }
    return memberNames[name.text];
}

// The result holds the numbers of expressions in the current block, not of items.
QList<int> ScriptParser::arguments()
{
    QList<int> list;
    expect("(");
    while (!take(")")) {
        list.append(expression());
        if (token().text != ")")
            expect(",");
    }
    return list;
}

ScriptItem ScriptParser::constant(const QVariant &value)
{
    ScriptItem item;
    // An equal constant is used again. The types are compared as well, because QVariant finds 1
    // and 1.0 equal and a whole number must not take the symbol of a decimal one.
    const auto known = std::find_if(m_tables.symbols.begin(), m_tables.symbols.end(), [&](const ScriptSymbol &symbol) {
        return symbol.kind == ScriptSymbol::Constant && symbol.value.typeId() == value.typeId() &&
               symbol.value == value;
    });
    // Worked out before the table grows, which may invalidate the iterator. If nothing was found,
    // this is the size of the table and so the index of the symbol added below.
    item.symbol = int(known - m_tables.symbols.begin());
    if (known == m_tables.symbols.end())
        m_tables.symbols.append({ScriptSymbol::Constant, value});
    return item;
}

// format("{0} of {1}", a, b): each value behind the text is a single item.
ScriptItem ScriptParser::format()
{
    expect("(");
    if (token().kind != Token::Text)
        fail("Expected a text");
    ScriptItem item = constant(m_tokens[m_at++].text);
    item.kind = ScriptItem::Format;
    while (take(",")) {
        QList<int> items;
        operand(items);
        // Unlike calls, a format keeps the numbers of items, so a value has to be exactly one.
        // "-a" already makes two, the operand and the negation, and is refused.
        if (items.size() != 1)
            fail("Expected a single value");
        item.args += items;
    }
    expect(")");
    return item;
}

// The number is valid only in the innermost block, so an item and the expression that uses it must
// be made in the same scope. The line is that of the next token, since the item's own words have
// been read by then.
int ScriptParser::addItem(const ScriptItem &item)
{
    ScriptBlock &block = m_scopes.last().block;
    block.items.append(item);
    block.items.last().line = token().line;
    return int(block.items.size()) - 1;
}

} // namespace sample
