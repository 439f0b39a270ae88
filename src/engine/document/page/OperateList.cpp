#include "engine/document/page/OperateList.h"

#include "engine/widget/CAtom.h"
#include "engine/widget/formula/Compiler.h"
#include "engine/widget/formula/Token.h"
#include "foundation/text/StringLib.h"

int OperateList::add(CAtom *atom)
{
    if (!atom || contains(atom))
        return 0;
    addTail(atom);
    return seperateAdd(atom) ? 1 : 0;
}

void OperateList::removeAll()
{
    MultiList::removeAll();
    m_operateMap.clear();
    m_names.clear();
}

void OperateList::forgetAtom(const CAtom *atom)
{
    remove(atom);
    for (MultiList &list : m_operateMap)
        list.remove(atom);
}

bool OperateList::addOperateInfo(CAtom *atom)
{
    return atom && seperateAdd(atom);
}

void OperateList::addRange(const OperateList &others)
{
    MultiList::addRange(others);
    for (const QString &name : others.m_names) {
        for (CAtom *atom : *others.getList(name))
            addToOperateMap(name, atom);
    }
}

const MultiList *OperateList::getList(const QString &name) const
{
    const auto list = m_operateMap.constFind(name);
    return list == m_operateMap.cend() ? nullptr : &*list;
}

QStringList OperateList::getProperVar(const QString &formula)
{
    QStringList names;
    for (const QString &text : Compiler::makeTokenArray(formula)) {
        const QString token = StringLib::trimAll(text);
        const qsizetype colon = token.indexOf(':');
        if (colon >= 0) { // what stands behind "::" or ": "
            if (token.size() > colon + 2)
                names.append(token.mid(colon + 2));
        } else if (!token.isEmpty() && StringLib::isLetter(token.front()) && !Compiler::isFuncName(token)) {
            names.append(token.endsWith(u'.') ? token.chopped(1) : token); // "A." begins a member of A
        }
    }
    return names;
}

QStringList OperateList::namesReadBy(const CAtom &atom)
{
    QStringList names = getProperVar(atom.getOperate());
    // Beside "AND", "%" or a brace the text does not show where a name ends. The steps that run do.
    if (const Attrib *attrib = atom.getAttrib()) {
        for (const Token *token : attrib->getOperateObArray().all<Token>()) {
            if (token->getTokenKind() == Token::Name)
                names.append(token->getTokenString().section(u'.', 0, 0));
        }
    }
    return names;
}

bool OperateList::seperateAdd(CAtom *atom)
{
    const QStringList names = namesReadBy(*atom);
    for (const QString &name : names)
        addToOperateMap(name, atom);
    return !names.isEmpty();
}

void OperateList::addToOperateMap(const QString &name, CAtom *atom)
{
    if (!m_operateMap.contains(name))
        m_names.append(name);
    m_operateMap[name].addToOperateMap(atom);
}
