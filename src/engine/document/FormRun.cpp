#include "engine/document/FormRun.h"

#include "platform/NotBuilt.h"

FormRun::FormRun(VudirERer &document) : m_document(document) {}

void FormRun::forgetAtom(CAtom *)
{
    notBuilt("FormRun::forgetAtom");
}

void FormRun::setRunmode()
{
    notBuilt("FormRun::setRunmode");
}

void FormRun::setRunmodeForMediaAtom()
{
    notBuilt("FormRun::setRunmodeForMediaAtom");
}

void FormRun::initAtomControl()
{
    notBuilt("FormRun::initAtomControl");
}

void FormRun::onLoad(const RefAtoms &, std::shared_ptr<CScriptDoc>)
{
    notBuilt("FormRun::onLoad");
}

void FormRun::onLoadAsync(const RefAtoms &, std::shared_ptr<CScriptDoc>)
{
    notBuilt("FormRun::onLoadAsync");
}

void FormRun::loadRefAtomList(const RefAtoms &, bool, bool)
{
    notBuilt("FormRun::loadRefAtomList");
}

bool FormRun::review()
{
    notBuilt("FormRun::review");
    return {};
}

void FormRun::clearScreen(int, bool)
{
    notBuilt("FormRun::clearScreen");
}

void FormRun::closeModel()
{
    notBuilt("FormRun::closeModel");
}

void FormRun::closeModel(const RefAtoms &)
{
    notBuilt("FormRun::closeModel");
}

void FormRun::onLoadStepOne(const RefAtoms &, std::shared_ptr<CScriptDoc>)
{
    notBuilt("FormRun::onLoadStepOne");
}

void FormRun::onLoadStepTow(const RefAtoms &, std::shared_ptr<CScriptDoc>)
{
    notBuilt("FormRun::onLoadStepTow");
}

void FormRun::initExtraInfomation()
{
    notBuilt("FormRun::initExtraInfomation");
}

void FormRun::loadContent()
{
    notBuilt("FormRun::loadContent");
}

void FormRun::directExecute()
{
    notBuilt("FormRun::directExecute");
}
