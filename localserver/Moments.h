#pragma once

class Call;

// After a superstar has come further: moment posters get the stars that their superstars have earned them.
void RaiseMomentPosters(Call& call);
