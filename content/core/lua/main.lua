-- The first script: runs at every start, before anything else. Put the repair of a method here, or in a module of its own and require it.
-- What scripts can do stands in client/core/scripts/prelude.lua.

require 'signpost'
