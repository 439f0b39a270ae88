/*
 * Passes the name of serialize() to notBuilt() and leaves the archive unread and unwritten.
 */
#include "engine/widget/Token.h"

#include "platform/NotBuilt.h"

void Token::serialize(CArchiveX &)
{
    notBuilt("Token::serialize");
}
